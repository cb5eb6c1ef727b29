import { Component, input } from '@angular/core';
import { UI } from '../../core/ui/ui';

/** A question's picture, as large as the screen allows. */
@Component({
  selector: 'app-question-picture',
  imports: [UI],
  template: `
    <app-dialog heading="">
      <img [src]="image()" alt="No Image Available" />
    </app-dialog>
  `,
  styles: `
    img {
      display: block;
      width: 100%;
      height: 100%;
      object-fit: contain;
    }
  `,
})
export default class PicturePage {
  readonly image = input.required<string>();
}
