import { booleanAttribute, Component, effect, ElementRef, inject, input, OnDestroy, viewChild } from '@angular/core';
import { Platform } from '@ionic/angular/platform';
import { AlertService } from '../feedback/alert.service';
import { HeldPages } from '../feedback/held-pages';
import { NavigateService } from '../feedback/navigate.service';
import { shownOverlays } from '../feedback/overlays';
import { IONIC } from './ionic';
import { keepFocus } from './keep-focus';

/**
 * The frame of every modal dialog: its title and the close icon, or the arrow of a page (`back`). Further buttons are
 * marked `end`. An `ion-footer` goes below the content.
 */
@Component({
  selector: 'app-dialog',
  imports: [IONIC],
  template: `
    <ion-header>
      <ion-toolbar color="primary">
        @if (back()) {
          <ion-buttons slot="start">
            <ion-button aria-label="Back" (click)="leave()">
              <ion-icon slot="icon-only" name="arrow-back" />
            </ion-button>
          </ion-buttons>
        }
        <ion-title>
          <span #title role="heading" aria-level="1" tabindex="-1">{{ heading() }}</span>
        </ion-title>
        <ion-buttons slot="end">
          <ng-content select="[end]" />
          @if (!back() && !held()) {
            <ion-button aria-label="Close" (click)="leave()">
              <ion-icon slot="icon-only" name="close" />
            </ion-button>
          }
        </ion-buttons>
      </ion-toolbar>
    </ion-header>
    <ion-content>
      <ng-content />
    </ion-content>
    <ng-content select="ion-footer" />
  `,
  styles: `
    :host {
      display: contents;
    }
  `,
})
export class DialogComponent implements OnDestroy {
  private readonly element: HTMLElement = inject(ElementRef).nativeElement;
  private readonly navigate = inject(NavigateService);
  private readonly pages = inject(HeldPages);
  private readonly alertService = inject(AlertService);
  private readonly title = viewChild.required<ElementRef<HTMLElement>>('title');
  readonly heading = input.required<string>();
  readonly back = input(false, { transform: booleanAttribute });
  /** Only its own buttons close it. */
  readonly held = input(false, { transform: booleanAttribute });
  /** Whether the dialog has anything that isn't saved. */
  readonly unsaved = input<() => boolean>(() => false);

  // Ionic leaves the back button to the page when a tap outside doesn't close the dialog.
  private readonly backButton = inject(Platform).backButton.subscribeWithPriority(101, (next) => {
    const top = shownOverlays().at(-1);
    if (top && !top.contains(this.element))
      next(); // what lies over the dialog comes first
    else if (!this.held()) void this.leave();
  });

  constructor() {
    keepFocus(
      () => this.title().nativeElement,
      () => this.heading(),
    );
    effect(() => {
      const frame = this.element.closest('ion-modal')?.shadowRoot?.querySelector('[role=dialog]');
      frame?.setAttribute('aria-label', this.heading() || 'Picture');
    });
  }

  ngOnDestroy() {
    this.backButton.unsubscribe();
  }

  protected async leave() {
    if (!(await this.pages.mayLeave(this.element))) return;
    const isAsked = this.pages.isHeld(this.element);
    if (isAsked || (await this.alertService.mayLeave(this.unsaved()()))) await this.close();
  }

  /** A dialog whose address was opened stands in a page: it leads back. */
  close(result?: unknown, role?: string) {
    if (!this.element.isConnected) return undefined; // closed while it was still busy
    const modal = this.element.closest('ion-modal');
    return modal ? modal.dismiss(result, role) : this.navigate.back();
  }
}
