import { booleanAttribute, Component, ElementRef, inject, input, OnDestroy, viewChild } from '@angular/core';
import { Router } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { Platform } from '@ionic/angular/platform';
import { HeldPages } from '../feedback/held-pages';
import { shownOverlays } from '../feedback/overlays';
import { UnsavedWork } from '../feedback/unsaved-work';
import { Code } from '../http/envelope';
import { NavigateService } from '../feedback/navigate.service';
import './icons';
import { inView, isInView } from './in-view';
import { IONIC } from './ionic';
import { keepFocus } from './keep-focus';
import { Transfers } from './transfers';

/**
 * The frame of every page. Buttons for the end of the header are marked `end`; what is marked `strip` stays in view
 * below the header. An `ion-footer` with the page's buttons stays below the content; a `footer` that only informs
 * scrolls with it.
 */
@Component({
  selector: 'app-page',
  imports: [IONIC],
  template: `
    <ion-header>
      <ion-toolbar color="primary">
        <ion-buttons slot="start">
          <ng-content select="[start]" />
          @if (back() || backTo() || backStep()) {
            <ion-button aria-label="Back" data-once="200" (click)="goBack()">
              <ion-icon slot="icon-only" name="arrow-back" />
            </ion-button>
          }
        </ion-buttons>
        <ion-title>
          <span #title role="heading" aria-level="1" tabindex="-1" [class.long]="heading().length > 45">
            {{ heading() }}
          </span>
          @if (under()) {
            <small>({{ under() }})</small>
          }
          @if (person()) {
            <small class="person">
              <ion-icon name="person-circle" />
              <span>{{ person() }}</span>
            </small>
          }
        </ion-title>
        <ion-buttons slot="end">
          <ng-content select="[end]" />
        </ion-buttons>
      </ion-toolbar>
    </ion-header>
    <ng-content select="[strip]" />
    <ion-content>
      <ng-content select="ion-refresher" />
      <div class="page">
        <div class="body"><ng-content /></div>
        <ng-content select="footer" />
      </div>
    </ion-content>
    <ng-content select="ion-footer" />
  `,
  styles: `
    :host {
      display: contents;
    }
    ion-title small {
      display: block;
      font-size: 0.8125rem;
      font-weight: 400;
    }
    .page {
      display: flex;
      flex-direction: column;
      max-width: var(--app-width);
      min-height: 100%;
      margin: 0 auto;
    }
    .body {
      flex: 1 0 auto;
      width: 100%;
    }
    ion-title .person {
      display: flex;
      gap: 4px;
      align-items: center;
    }
    .person ion-icon {
      flex: none;
      font-size: 1.125rem;
    }
    .person span {
      overflow: hidden;
      text-overflow: ellipsis;
    }
  `,
  providers: [Transfers],
})
export class PageComponent implements OnDestroy {
  private readonly title = viewChild.required<ElementRef<HTMLElement>>('title');
  private readonly isInView = inView();
  private readonly navigate = inject(NavigateService);
  private readonly nav = inject(NavController);

  readonly heading = input.required({ transform: (text: string | null | undefined) => text ?? '' });
  /** Shown in parentheses under the heading. */
  readonly under = input<Code>();
  /** Who is logged in: shown under the heading. */
  readonly person = input<Code>();
  /** The back arrow leads to the page before or, when there is none, to this one. */
  readonly back = input<string>();
  /** The back arrow always leads here. */
  readonly backTo = input<string>();

  /** Whether the page has anything that isn't saved. A function: under another page its bindings aren't updated. */
  readonly unsaved = input<() => boolean>(() => false);

  /** While this is set, the back arrow and the device's back button run it and stay on the page. */
  readonly backStep = input<() => unknown>();
  /** The step loses what isn't saved: it asks, too. */
  readonly stepDrops = input(false, { transform: booleanAttribute });

  readonly element: HTMLElement = inject(ElementRef).nativeElement;
  address = inject(Router).url;
  private readonly transfers = inject(Transfers, { self: true });
  private readonly held = inject(HeldPages);
  private readonly pages = inject(UnsavedWork).pages.add(this);
  /** The user has agreed to lose it. */
  private isGivenUp = false;

  /**
   * The device's back button returns to the page that opened this one, so that what was typed there is still there; when
   * there is none, it leads where the arrow does.
   */
  private readonly backButton = inject(Platform).backButton.subscribeWithPriority(20, (next) => {
    const before = this.backTo() ?? this.back();
    const isAsked = this.backStep() || before || this.isUnsaved();
    // A dialog that only its own buttons close stays, and so does the page.
    if (!isAsked || shownOverlays().length || !isInView(this.element)) next();
    else void this.leave(() => this.navigate.back(before));
  });

  isUnsaved(): boolean {
    return !this.isGivenUp && (this.unsaved()() || this.transfers.hasUnsent());
  }

  constructor() {
    // A page may have a frame for each step.
    keepFocus(
      () => this.title().nativeElement,
      () => `${this.heading()} ${!!this.backStep()}`,
    );
  }

  ngOnDestroy() {
    this.backButton.unsubscribe();
    this.pages.delete(this);
  }

  goBack() {
    const always = this.backTo();
    return this.leave(() => (always ? this.nav.navigateBack(always) : this.navigate.back(this.back())));
  }

  private async leave(go: () => unknown) {
    const step = this.backStep();
    // What is being saved may lead a step back itself: then the tap was meant for that.
    if (!(await this.held.mayLeave(this.element)) || step !== this.backStep()) return;
    const isAsked = this.held.isHeld(this.element);
    const isLost = !isAsked && (!step || this.stepDrops()) && this.isUnsaved();
    if (isLost && !((await this.held.mayDrop(this)) && this.isInView())) return;
    if (step) {
      this.held.letGo(this.element);
      return void (await step());
    }
    this.isGivenUp = true;
    try {
      await go();
    } finally {
      this.isGivenUp = false; // the way may end at another page that is kept
    }
  }
}
