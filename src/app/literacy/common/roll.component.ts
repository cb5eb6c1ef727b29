import { booleanAttribute, Component, input, output } from '@angular/core';
import { Code, sameCode } from '../../core/http/envelope';
import { distinctNames } from '../../core/school/namesakes';
import { inSteps } from '../../core/ui/in-steps';
import { UI } from '../../core/ui/ui';

/** Somebody whose presence is marked. */
export interface Present {
  key: Code;
  name: string;
  gender: Code;
  phone: Code;
  isPresent: boolean;
}

/** A list of people with their marks for today. */
@Component({
  selector: 'app-roll',
  imports: [UI],
  template: `
    <ul class="app-lines">
      @for (person of drawn(); track $index) {
        <li>
          <img [src]="'assets/' + pictureOf(person)" alt="" />
          <span [class.woman]="!isMale(person)">
            {{ nameOf(person) }}
          </span>
          @if (person.phone) {
            <ion-button fill="clear" [attr.aria-label]="'Call ' + nameOf(person)" [href]="'tel:' + person.phone">
              <ion-icon slot="icon-only" name="call" />
            </ion-button>
          }
          <app-present
            [name]="nameOf(person)"
            [present]="person.isPresent"
            [disabled]="disabled()"
            (presentChange)="marked.emit(person)"
          />
        </li>
      }
    </ul>
  `,
  styles: `
    li {
      display: flex;
      gap: 8px;
      align-items: center;
      min-height: 60px;
      padding: 6px 12px;
    }
    img {
      flex: none;
      width: 36px;
      height: 36px;
      object-fit: cover;
      border-radius: 50%;
    }
    span {
      flex: 1;
      min-width: 0;
      font-size: min(1rem, 4.4vw);
      font-weight: 500;
      color: var(--ion-color-primary);
      overflow-wrap: anywhere;
    }
    .woman {
      color: maroon;
    }
    /* Room for long names. */
    @media (width <= 350px) {
      li {
        gap: 4px;
        padding-inline: 8px;
      }
      img {
        width: 28px;
        height: 28px;
      }
    }
  `,
})
export class RollComponent {
  readonly people = input.required<readonly Present[]>();
  protected readonly drawn = inSteps(this.people, () => this.people()[0]?.key);
  /** Of a man or boy, and of anybody else, under assets/. */
  readonly pictures = input<readonly [string, string]>(['icons/boy.svg', 'icons/girl.svg']);
  /** The marks can only be read. */
  readonly disabled = input(false, { transform: booleanAttribute });
  /** Whose mark was tapped. */
  readonly marked = output<Present>();

  protected readonly nameOf = distinctNames(this.people, ({ name, phone }) => [name, phone]);
  protected readonly isMale = ({ gender }: Present) => sameCode(gender, 1);
  protected readonly pictureOf = (person: Present) => this.pictures()[this.isMale(person) ? 0 : 1];
}
