import { DestroyRef, Directive, ElementRef, inject } from '@angular/core';

/** A film stops when its page, or the part of the page that it is in, gives way to another. */
@Directive({ selector: 'video' })
export class FilmDirective {
  constructor() {
    const film = inject<ElementRef<HTMLVideoElement>>(ElementRef).nativeElement;
    const observer = new ResizeObserver(() => film.checkVisibility() || film.pause());
    observer.observe(film);
    inject(DestroyRef).onDestroy(() => observer.disconnect());
  }
}
