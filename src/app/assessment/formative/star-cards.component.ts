import { Component, input, output } from '@angular/core';
import { UI } from '../../core/ui/ui';
import { Attribute, filledStars } from './stars';

/** A card with stars for each skill. A tap fills the stars up to it. */
@Component({
  selector: 'app-star-cards',
  imports: [UI],
  template: `
    @for (attribute of attributes(); track attribute.attribute_id; let n = $index) {
      <ion-card role="group" [attr.aria-labelledby]="'skill-' + n">
        <ion-card-content>
          <h2 [id]="'skill-' + n">{{ attribute.attribute_name }}</h2>
          <app-stars
            [filled]="filledStars(attribute)"
            [of]="attribute.values.length"
            (rated)="setStarTable.emit({ attribute, filled: $event })"
          />
          <p>({{ text() ?? attribute.attrib_desc }})</p>
        </ion-card-content>
      </ion-card>
    }
  `,
  styles: `
    h2 {
      font-weight: 600;
    }
    app-stars {
      margin: 6px -8px 2px;
    }
    p {
      margin: 0;
      line-height: 1.4;
      color: var(--app-muted);
    }
  `,
})
export class StarCardsComponent {
  readonly attributes = input.required<readonly Attribute[]>();
  /** One text for all, in place of each skill's own. */
  readonly text = input<string>();
  readonly setStarTable = output<{ attribute: Attribute; filled: number }>();
  protected readonly filledStars = filledStars;
}
