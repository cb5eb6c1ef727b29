import { Component, computed, input, output } from '@angular/core';
import { Code, sameCode } from '../core/http/envelope';
import { UI } from '../core/ui/ui';

/** Of others some lists show nothing but the buttons. */
export const hasKnownGender = ({ gender }: { gender?: Code }) => ['1', '2', '3'].some((code) => sameCode(gender, code));

/** A child of a survey list: what is known stands in its content, a line each; a call, and the survey to add or edit. */
@Component({
  selector: 'app-pupil-card',
  imports: [UI],
  template: `
    <img [src]="'assets/images/health/' + (isBoy() ? 'boy' : 'girl') + '.svg'" alt="" />
    <div class="words">
      @if (name() !== undefined) {
        <h3 [class.boy]="isBoy()">{{ name() }}</h3>
      }
      <ng-content />
    </div>
    <div class="buttons">
      @if (phone() !== undefined && phone() !== null) {
        <ion-button fill="clear" [attr.aria-label]="about('Call')" [href]="'tel:' + phone()">
          <ion-icon slot="icon-only" name="call" />
        </ion-button>
      }
      @if (survey(); as survey) {
        <ion-button
          fill="clear"
          [color]="survey === 'Edit' ? 'success' : 'primary'"
          [attr.aria-label]="about(survey)"
          (click)="picked.emit()"
        >
          <ion-icon slot="icon-only" [name]="survey === 'Edit' ? 'create' : 'add'" />
        </ion-button>
      }
    </div>
  `,
  styles: `
    :host {
      display: flex;
      gap: 12px;
      align-items: center;
      padding: 12px 4px 12px 12px;
      margin: 10px 12px;
      font-size: 0.875rem;
      line-height: 1.45;
      background: #fff;
      border-radius: var(--app-radius);
      box-shadow: var(--app-shadow);
    }
    img {
      flex: none;
      align-self: flex-start;
      width: 40px;
      height: 40px;
    }
    .words {
      flex: 1;
      align-self: flex-start;
      min-width: 0;
      overflow-wrap: anywhere;
    }
    h3 {
      margin: 0 0 2px;
      font-size: 1rem;
      font-weight: 600;
      line-height: 1.35;
      color: #8a1538;
    }
    h3.boy {
      color: var(--ion-color-primary);
    }
    .buttons {
      display: flex;
      flex: none;
      flex-direction: column;
    }
    ion-button {
      width: 48px;
      height: 48px;
      margin: 0;
    }
  `,
  host: { role: 'group', '[attr.aria-label]': 'name()' },
})
export class PupilCardComponent {
  /** 1 is a boy. */
  readonly gender = input<Code>();
  readonly name = input<Code>();
  /** Without a value there is nobody to call. */
  readonly phone = input<Code>();
  readonly survey = input<'Add' | 'Edit' | undefined>();
  readonly picked = output();

  protected readonly about = (action: string) => `${action} ${this.name() ?? ''}`.trim();
  protected readonly isBoy = computed(() => sameCode(this.gender(), 1));
}
