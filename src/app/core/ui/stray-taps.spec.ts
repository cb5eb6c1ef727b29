import { dropStrayTaps } from './stray-taps';

describe('The second of two quick taps', () => {
  const pressed: string[] = [];
  const show = (name: string, then?: () => void) => {
    document.body.innerHTML = `<button>${name}</button>`;
    const button = document.querySelector('button')!;
    button.onclick = () => {
      pressed.push(name);
      then?.();
    };
  };
  const tap = (clientY = 10) => {
    const event = new PointerEvent('click', { bubbles: true, cancelable: true, pointerType: 'touch', clientY });
    document.querySelector('button')!.dispatchEvent(event);
  };

  beforeAll(dropStrayTaps);
  beforeEach(async () => {
    pressed.length = 0;
    await new Promise((resolve) => setTimeout(resolve, 350));
  });

  it('presses the same button again', () => {
    show('More');
    tap();
    tap();
    expect(pressed).toEqual(['More', 'More']);
  });

  it('does not run an action again, however often it is tapped', async () => {
    show('Next');
    const action = document.createElement('app-action');
    action.append(document.querySelector('button')!);
    document.body.append(action);
    for (let i = 0; i < 4; i++) {
      tap();
      await new Promise((resolve) => setTimeout(resolve, 120));
    }
    expect(pressed).toEqual(['Next']);
  });

  it('does not press what came in the place of the first', async () => {
    show('Save', () => show('Sanction'));
    tap();
    tap();
    expect(pressed).toEqual(['Save']);
    tap(90);
    expect(pressed).toEqual(['Save', 'Sanction']);
  });
});
