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
          <div class="stars">
            @for (empty of attribute.values; track $index; let k = $index) {
              <button
                type="button"
                [class.filled]="!empty"
                [attr.aria-label]="k + 1 + ' of ' + attribute.values.length"
                [attr.aria-pressed]="filledStars(attribute) === k + 1"
                (click)="setStarTable.emit({ attribute, filled: k + 1 })"
              >
                <ion-icon [name]="empty ? 'star-outline' : 'star'" aria-hidden="true" />
              </button>
            }
          </div>
          <p>({{ text() ?? attribute.attrib_desc }})</p>
        </ion-card-content>
      </ion-card>
    }
  `,
  styles: `
    h2 {
      font-weight: 600;
    }
    .stars {
      display: flex;
      flex-wrap: wrap;
      margin: 6px -8px 2px;
    }
    button {
      display: grid;
      place-items: center;
      width: 48px;
      height: 48px;
      padding: 0;
      font-size: 34px;
      color: #8593a1;
      background: none;
    }
    .filled {
      color: #d98a00;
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
