import { afterNextRender, effect, ElementRef, inject, Injector } from '@angular/core';

/**
 * For a page whose list gives way to what is opened there: that begins at its top, and the way back leads to the same
 * place in the list. `list` names the list while it is in view, and gives nothing otherwise.
 */
export function keepListPlace(list: () => unknown) {
  const element: HTMLElement = inject(ElementRef).nativeElement;
  const injector = inject(Injector);
  const content = () => element.querySelector('ion-content');
  let shown: unknown;
  let left: { list?: unknown; top: number } = { top: 0 };

  // Runs before the page draws its other view.
  effect(() => {
    const next = list() || undefined;
    if (next === shown) return;
    if (shown) left = { list: shown, top: content()?.shadowRoot?.querySelector('[part=scroll]')?.scrollTop ?? 0 };
    shown = next;
    const top = next && next === left.list ? left.top : 0;
    afterNextRender(async () => (await content()?.getScrollElement())?.scrollTo(0, top), { injector });
  });
}
