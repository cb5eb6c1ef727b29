import { booleanAttribute, Component, ElementRef, inject, input, signal } from '@angular/core';
import type { AbstractControl } from '@angular/forms';
import { AlertService } from '../feedback/alert.service';
import { HeldPages } from '../feedback/held-pages';
import { Code } from '../http/envelope';
import { IONIC } from './ionic';
import { ACTION_ENDED } from './stray-taps';
import { Transfers } from './transfers';

/**
 * A button whose action runs once at a time: taps are ignored until it has finished. It waits for the page's uploads, and
 * does nothing when one of them fails. Its page is held meanwhile. What goes wrong unexpectedly, as with an answer that
 * makes no sense, is said.
 */
@Component({
  selector: 'app-action',
  imports: [IONIC],
  template: `
    <ion-button
      expand="block"
      [fill]="fill()"
      [color]="color()"
      [disabled]="disabled()"
      [attr.aria-description]="of()"
      [attr.aria-busy]="running()"
      (click)="tap()"
    >
      <span>
        @if (running()) {
          <ion-spinner name="crescent" aria-hidden="true" />
        }
        <ng-content />
      </span>
    </ion-button>
  `,
  styles: `
    ion-button {
      --padding-start: min(36px, 8vw);
      --padding-end: min(36px, 8vw);
    }
    span {
      position: relative;
    }
    /* In the padding, so that no word moves. */
    ion-spinner {
      position: absolute;
      inset-inline-start: -25px;
      width: 20px;
      height: 20px;
    }
  `,
})
export class ActionComponent {
  private readonly transfers = inject(Transfers);
  private readonly alertService = inject(AlertService);
  private readonly pages = inject(HeldPages);
  private readonly element: HTMLElement = inject(ElementRef).nativeElement;
  readonly run = input.required<(action: ActionComponent) => unknown>();
  readonly color = input('primary');
  /** A page has one filled button; the others are outlined. */
  readonly fill = input<'solid' | 'outline' | 'clear'>('solid');
  readonly disabled = input(false);
  /** Where a page has several: it waits for the files of this one alone. */
  readonly form = input<AbstractControl>();
  /** In a list: whose it is. */
  readonly of = input<Code>();
  /** It saves nothing, or a queue of the device has it: the page can be used and left meanwhile. */
  readonly free = input(false, { transform: booleanAttribute });
  /** A `free` one whose files may follow: `run` waits for them itself, with `save`. */
  readonly atOnce = input(false, { transform: booleanAttribute });
  protected readonly running = signal(false);
  /** Of the last tap: a refusal beside the success of the next one would only confuse. */
  private forgetMessages?: () => void;

  async tap() {
    if (this.running()) return;
    this.forgetMessages?.();
    this.forgetMessages = this.alertService.saidSince();
    this.running.set(true);
    try {
      if (!this.free()) await this.save(() => this.run()(this));
      else if (this.atOnce() || (await this.transfers.settled({ form: this.form() }))) await this.run()(this);
    } catch (error) {
      console.error(error);
      this.alertService.error('There is some error');
    } finally {
      this.running.set(false);
      this.element.dispatchEvent(new Event(ACTION_ENDED));
      this.pages.ended.next();
    }
  }

  /** Also for a `free` one that saves after a while. Undefined when a file didn't arrive. */
  async save<T>(send: () => T): Promise<Awaited<T> | undefined> {
    const isReady = await this.transfers.settled({ isSave: true, form: this.form() });
    return isReady ? this.pages.during(this.element, send) : undefined;
  }
}
