import { inject, Injectable, signal } from '@angular/core';
import { Router } from '@angular/router';
import { Subject } from 'rxjs';
import { isInView } from '../ui/in-view';
import { AlertService } from './alert.service';
import { shownOverlays } from './overlays';
import { patiently } from './patiently';

/** Nobody waits longer for an answer than this. */
const PATIENCE = 10_000;
/** Of a page or a dialog, all but its way out. It can still be scrolled. */
const PARTS = [
  ':scope > :not(ion-header, ion-content)',
  ':scope > ion-content > *',
  ':scope > ion-header [end]',
].join();

interface Save {
  began: number;
  ended: Promise<true>;
  /** The page can be used again. */
  letGo(): void;
  /** The user didn't wait for the answer. */
  isLeft?: boolean;
}

/** While a page saves, nothing on it can be changed, and its ways out wait for the answer. */
@Injectable({ providedIn: 'root' })
export class HeldPages {
  private readonly alertService = inject(AlertService);
  private readonly router = inject(Router);
  /** By the frame of the page or dialog. */
  private readonly saves = new WeakMap<Element, Save>();
  /** Counts the saves that have begun, and those that ended after their page was left: a list read before may lack them. */
  changes = 0;
  /** Tells that a save or another action has ended. */
  readonly ended = new Subject<void>();
  private latestTap?: object;
  /** Counts the saves that ended after their page was left. */
  readonly late = signal(0);

  async during<T>(button: HTMLElement, save: () => T): Promise<Awaited<T>> {
    this.changes += 1;
    const frame = button.closest('app-page, app-dialog');
    if (!frame || this.saves.has(frame)) return await save();
    const parts = [...frame.querySelectorAll<HTMLElement>(PARTS)].filter(({ inert }) => !inert);
    const hold = (inert: boolean) => parts.forEach((part) => (part.inert = inert));
    const { promise: ended, resolve: end } = Promise.withResolvers<true>();
    const letGo = () => {
      if (this.saves.get(frame) !== running) return;
      hold(false);
      this.saves.delete(frame);
    };
    const running: Save = { began: performance.now(), ended, letGo, isLeft: !isInView(frame) };
    this.saves.set(frame, running);
    hold(true);
    try {
      return await save();
    } finally {
      letGo();
      end(true);
      this.ended.next();
      if (running.isLeft) {
        this.changes += 1;
        this.late.update((count) => count + 1);
      }
      // Not into the text field that had it: the keyboard would come up over the answer.
      const focus = () => {
        if (document.activeElement === document.body) focusIn(button);
      };
      focus();
      void shownOverlays().at(-1)?.onDidDismiss().then(focus); // of what the save has opened
    }
  }

  isHeld(frame: Element): boolean {
    return this.saves.has(frame);
  }

  /** The user has left by a step within the page: what it shows now is another matter. */
  letGo(frame: Element) {
    this.saves.get(frame)?.letGo();
  }

  /** Asks before what isn't saved is lost. The question closes when a save that ends meanwhile has it. */
  async mayDrop(page: { element: Element; isUnsaved(): boolean }): Promise<boolean> {
    const { promise: saved, resolve } = Promise.withResolvers<void>();
    const watching = this.ended.subscribe(() => page.isUnsaved() || resolve());
    const mayDrop = await this.alertService.mayLeave(page.isUnsaved(), undefined, saved);
    watching.unsubscribe();
    const save = this.saves.get(page.element); // it has begun meanwhile
    if (save) save.isLeft = mayDrop;
    return mayDrop;
  }

  /** For whoever taps a way out, of the page in view unless told. False when the page has led on meanwhile. */
  async mayLeave(frame = pageInView()): Promise<boolean> {
    const save = frame && this.saves.get(frame);
    if (!save) return true;
    const tap = (this.latestTap = {});
    const [address, dialog] = [this.router.url, shownOverlays().at(-1)];
    const isHere = () => this.router.url === address && !this.router.currentNavigation();
    const isOver = await patiently(save.ended, false, save.began + PATIENCE - performance.now());
    if (tap !== this.latestTap || shownOverlays().at(-1) !== dialog || !isHere()) return false;
    if (isOver) return true;
    const question = ['Leave this page?', 'It is still being sent.', 'Yes', 'Cancel'] as const;
    save.isLeft = (await this.alertService.confirm(...question, { until: save.ended })) && isHere();
    return save.isLeft;
  }
}

const focusIn = (button: HTMLElement) =>
  button.querySelector('ion-button')?.shadowRoot?.querySelector('button')?.focus({ preventScroll: true });

const pageInView = () => [...document.querySelectorAll('app-page')].find(isInView);
