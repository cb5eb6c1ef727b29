import { Component, input } from '@angular/core';
import { ActionComponent } from './action.component';
import { IONIC } from './ionic';

/** An `app-action` that is only an icon. */
@Component({
  selector: 'app-icon-action',
  imports: [IONIC],
  template: `
    <ion-button
      fill="clear"
      [color]="color() === 'primary' ? undefined : color()"
      [attr.aria-label]="name()"
      [attr.aria-description]="of()"
      [attr.aria-busy]="running()"
      (click)="tap()"
    >
      @if (running()) {
        <ion-spinner slot="icon-only" name="crescent" aria-hidden="true" />
      } @else {
        <ion-icon slot="icon-only" [name]="icon()" />
      }
    </ion-button>
  `,
  styles: `
    ion-button {
      margin: 0;
    }
  `,
  host: { 'data-once': '200' }, // a list is paged quickly
})
export class IconActionComponent extends ActionComponent {
  /** What it does, in the word that is used for it everywhere, as in "Sync". */
  readonly name = input.required<string>();
  readonly icon = input.required<string>();
}
