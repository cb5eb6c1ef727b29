import { ACTION_ENDED, dropStrayTaps } from './stray-taps';

describe('The second of two quick taps', () => {
  const pressed: string[] = [];
  const page = () => [...document.querySelectorAll('.ion-page')].at(-1)!;
  const show = (name: string, then?: () => void, html = '') => {
    page().innerHTML = html;
    const button = Object.assign(document.createElement('button'), { textContent: name });
    (page().firstElementChild ?? page()).append(button);
    button.onclick = () => {
      pressed.push(name);
      then?.();
    };
  };
  /** The page before stays there, below the new one. */
  const open = (name: string) => {
    document.body.insertAdjacentHTML('beforeend', '<div class="ion-page"></div>');
    show(name);
    page().dispatchEvent(new Event('ionViewWillEnter'));
  };
  /** Each test taps elsewhere. */
  let place = 0;
  const tap = ({ clientY = place, after = 0 } = {}) => {
    const event = new PointerEvent('click', { bubbles: true, cancelable: true, pointerType: 'touch', clientY });
    Object.defineProperty(event, 'timeStamp', { value: performance.now() + after });
    page().querySelector('button')!.dispatchEvent(event);
  };

  beforeAll(dropStrayTaps);
  beforeEach(() => {
    document.body.innerHTML = '<div class="ion-page"></div>';
    pressed.length = 0;
    place += 100;
  });

  it('presses the same button again', () => {
    show('More');
    tap();
    tap();
    expect(pressed).toEqual(['More', 'More']);
  });

  it.each([
    ['<app-action></app-action>', [0, 120, 240, 360, 480, 600], 1],
    ['<app-action></app-action>', [0, 400, 800], 2], // who keeps tapping gets on
    ['<div data-once="200"></div>', [0, 120, 240], 1],
    ['<div data-once="200"></div>', [0, 260, 520], 3], // marks that are meant
  ])('does not move on again in %s after %j', (html, times, moves) => {
    show('Next', undefined, html);
    for (const after of times) tap({ after });
    expect(pressed).toHaveLength(moves);
  });

  it('does not act on what a slow action has only just brought', () => {
    show('Submit', undefined, '<app-action></app-action>');
    tap({ after: -900 });
    page().firstElementChild!.dispatchEvent(new Event(ACTION_ENDED));
    tap();
    expect(pressed).toEqual(['Submit']);
    tap({ after: 300 }); // who taps "Next" steadily isn't held up
    expect(pressed).toEqual(['Submit', 'Submit']);
  });

  it('does not submit a class with one mark too many', () => {
    show('2', () => show('Submit', undefined, '<div data-once="1000"></div>'));
    tap();
    tap({ after: 700 });
    expect(pressed).toEqual(['2']);
  });

  it('does not give a mark where the marks come over the question', () => {
    show('Question 1', () => {
      page().insertAdjacentHTML('afterbegin', '<div data-once="140"><button>3</button></div>');
      page().querySelector('button')!.onclick = () => pressed.push('3');
    });
    tap();
    tap({ after: 200 });
    expect(pressed).toEqual(['Question 1']);
    tap({ after: 500 });
    expect(pressed).toEqual(['Question 1', '3']);
  });

  it.each([
    ['a button in the place of the first', 0, show],
    ['such a button that comes late', 300, show],
    ['a page that comes late', 300, open],
  ])('does not press %s', async (_, late, come) => {
    const { promise, resolve } = Promise.withResolvers<void>();
    show('Save', () => setTimeout(() => resolve(come('Sanction')), late));
    tap();
    await promise;
    tap();
    expect(pressed).toEqual(['Save']);
    tap({ clientY: place + 50 });
    expect(pressed).toEqual(['Save', 'Sanction']);
  });

  it('counts again on a page that has stood there, though the one before is only now removed', async () => {
    show('Open', () => open('Next'));
    tap();
    await new Promise((resolve) => setTimeout(resolve, 300));
    document.querySelector('.ion-page')!.remove();
    await new Promise<void>(queueMicrotask);
    tap();
    expect(pressed).toEqual(['Open', 'Next']);
  });
});
