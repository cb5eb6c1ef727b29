import { Component, computed, inject, input } from '@angular/core';
import { AppEnvironment } from '../settings/app-environment';
import { DialogComponent } from '../ui/dialog.component';
import { PictureComponent } from './picture.component';

@Component({
  selector: 'app-view-image',
  imports: [DialogComponent, PictureComponent],
  template: `
    <app-dialog #dialog [heading]="isPoster() ? 'View Video' : 'View Image'">
      @if (picture(); as picture) {
        <a
          target="_blank"
          rel="noopener"
          [href]="outside"
          [hidden]="shown.state() === 'failed'"
          (click)="dialog.close()"
        >
          <app-picture #shown [address]="picture" />
        </a>
      }
    </app-dialog>
  `,
})
export default class ViewImagePage {
  /** The picture's address, or "1" for a film poster. */
  readonly image = input<string>();
  /** The poster's address. */
  readonly popup_img = input<string>();

  protected readonly outside = inject(AppEnvironment).posterLinkUrl;
  protected readonly isPoster = computed(() => this.image() === '1');
  protected readonly picture = computed(() => (this.isPoster() ? this.popup_img() : this.image()));
}
