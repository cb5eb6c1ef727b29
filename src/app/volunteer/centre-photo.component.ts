/*
 * Turns the storage key of a photo into an address and shows the picture as a button that opens it
 * large. Without an address the text of missing stands in its place, and after a failed load 'No
 * image'.
 */
import { Component, computed, inject, input, linkedSignal } from '@angular/core';
import { UploadService } from '../core/files/upload.service';
import { Code } from '../core/http/envelope';
import { ViewerService } from '../core/viewers/viewer.service';

/** A photo that a volunteer has sent. A tap shows it large. */
@Component({
  selector: 'app-centre-photo',
  template: `
    @if (address() && !hasFailed()) {
      <button type="button" [attr.aria-label]="'View ' + about()" (click)="viewer.image(address())">
        <img alt="Photo" loading="lazy" [src]="address()" (error)="hasFailed.set(true)" />
      </button>
    } @else {
      <p>{{ address() ? 'No image' : missing() }}</p>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    button,
    p {
      display: block;
      width: 100%;
      padding: 0;
      margin: 0;
      background: #e6ebf0;
    }
    /* The place is there before the picture is. */
    img {
      display: block;
      width: 100%;
      aspect-ratio: 4 / 3;
      object-fit: contain;
    }
    p {
      padding: 28px 16px;
      color: var(--app-muted);
      text-align: center;
    }
  `,
})
export class CentrePhotoComponent {
  private readonly uploads = inject(UploadService);
  protected readonly viewer = inject(ViewerService);
  /** Its key in the storage. */
  readonly name = input.required<Code>();
  /** Which one it is. */
  readonly about = input.required<string>();
  /** Said when none was sent. */
  readonly missing = input('No image');

  /**
   * Follows the name, so a new key gives a new address without a reload of the component.
   */
  protected readonly address = computed(() => this.uploads.publicAddressOf(this.name()));
  /**
   * Set to true by the error event of the image, and back to false when the address changes. With
   * a plain signal, one broken photo would also hide the next one shown by the same component.
   */
  protected readonly hasFailed = linkedSignal({ source: this.address, computation: () => false });
}
