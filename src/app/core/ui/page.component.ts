import { Component, inject, input } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { Code } from '../http/envelope';
import { NavigateService } from '../feedback/navigate.service';
import { IONIC } from './ionic';

/**
 * The frame of every page. Buttons for the end of the header are marked `end`; an `ion-footer` goes below the content.
 */
@Component({
  selector: 'app-page',
  imports: [IONIC],
  template: `
    <ion-header>
      <ion-toolbar color="primary">
        <ion-buttons slot="start">
          <ng-content select="[start]" />
          @if (back() || backTo()) {
            <ion-button aria-label="Back" (click)="goBack()">
              <ion-icon slot="icon-only" name="arrow-back" />
            </ion-button>
          }
        </ion-buttons>
        <ion-title>
          <span role="heading" aria-level="1">{{ heading() }}</span>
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
    <ion-content>
      <ng-content />
    </ion-content>
    <ng-content select="ion-footer" />
  `,
  styles: `
    :host {
      display: contents;
    }
    ion-title small {
      display: block;
      font-size: 0.75rem;
      font-weight: 400;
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
})
export class PageComponent {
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

  protected goBack() {
    const always = this.backTo();
    return always ? this.nav.navigateBack(always) : this.navigate.back(this.back());
  }
}
