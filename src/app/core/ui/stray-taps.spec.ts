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

  it.each(['<app-action></app-action>', '<div data-once></div>'])('does not move on again in %s', async (html) => {
    show('Next');
    const button = document.querySelector('button')!;
    document.body.innerHTML = html;
    document.body.firstElementChild!.append(button);
    for (let i = 0; i < 4; i++) {
      tap();
      await new Promise((resolve) => setTimeout(resolve, 120));
    }
    expect(pressed).toEqual(['Next']);
  });

  it.each([
    ['at once', 0],
    ['long after it', 500],
  ])('does not press what came in the place of the first %s', async (_, wait) => {
    const later = () => new Promise((resolve) => setTimeout(resolve, wait));
    show('Save', async () => {
      await later();
      show('Sanction');
    });
    tap();
    await later();
    await vi.waitFor(() => expect(document.body.textContent).toBe('Sanction'));
    tap();
    expect(pressed).toEqual(['Save']);
    tap(90);
    expect(pressed).toEqual(['Save', 'Sanction']);
  });
});
