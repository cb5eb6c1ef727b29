import { Component, inject, input, OnDestroy } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Platform } from '@ionic/angular/platform';
import { openOverlays } from '../feedback/close-overlays';
import { Code } from '../http/envelope';
import { NavigateService } from '../feedback/navigate.service';
import './icons';
import { inView } from './in-view';
import { IONIC } from './ionic';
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
            <ion-button aria-label="Back" (click)="goBack()">
              <ion-icon slot="icon-only" name="arrow-back" />
            </ion-button>
          }
        </ion-buttons>
        <ion-title>
          <span role="heading" aria-level="1" [class.long]="heading().length > 45">{{ heading() }}</span>
          @if (under()) {
            <small>({{ under() }})</small>
          }
        </ion-title>
        <ion-buttons slot="end">
          <ng-content select="[end]" />
          @if (person()) {
            <span class="person">
              <ion-icon name="person-circle" aria-hidden="true" />
              {{ person() }}
            </span>
          }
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
    .person {
      display: flex;
      gap: 6px;
      align-items: center;
      max-width: 45vw;
      padding-inline: 8px;
      overflow: hidden;
      text-overflow: ellipsis;
      white-space: nowrap;
    }
    .person ion-icon {
      flex: none;
      font-size: 26px;
    }
  `,
  providers: [Transfers],
})
export class PageComponent implements OnDestroy {
  private readonly isInView = inView();
  private readonly navigate = inject(NavigateService);
  private readonly nav = inject(NavController);

  readonly heading = input.required<string>();
  /** Shown in parentheses under the heading. */
  readonly under = input<Code>();
  /** Shown beside the user icon. */
  readonly person = input<Code>();
  /** The back arrow leads to the page before or, when there is none, to this one. */
  readonly back = input<string>();
  /** The back arrow always leads here. */
  readonly backTo = input<string>();

  /** Asked before the back arrow or the device's back button does anything. "Home" has `asksBeforeHome`. */
  readonly mayLeave = input<() => Promise<boolean>>(async () => true);

  /** While this is set, the back arrow and the device's back button run it and stay on the page. */
  readonly backStep = input<() => unknown>();

  /**
   * The device's back button returns to the page that opened this one, so that what was typed there is still there; when
   * there is none, it leads where the arrow does.
   */
  private readonly backButton = inject(Platform).backButton.subscribeWithPriority(20, (next) => {
    const step = this.backStep();
    const before = this.backTo() ?? this.back();
    // A dialog that only its own buttons close stays, and so does the page.
    if (!(step || before) || openOverlays().length || !this.isInView()) next();
    else void this.leave(step ?? (() => this.navigate.back(before)));
  });

  ngOnDestroy() {
    this.backButton.unsubscribe();
  }

  protected goBack() {
    const always = this.backTo();
    const back = () => (always ? this.nav.navigateBack(always) : this.navigate.back(this.back()));
    return this.leave(this.backStep() ?? back);
  }

  private async leave(go: () => unknown) {
    if (await this.mayLeave()()) await go();
  }
}
