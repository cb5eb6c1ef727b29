import { booleanAttribute, Component, inject, input, signal } from '@angular/core';
import { FormGroup } from '@angular/forms';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { rowsOf } from '../../core/http/envelope';
import { showFirstGap } from '../../core/ui/first-gap';
import { Transfers } from '../../core/ui/transfers';
import { UI } from '../../core/ui/ui';
import { CrcCardComponent } from './crc-card.component';

interface Checked {
  id: string;
  /** None when nobody has this id. */
  name?: string;
}

/** Two people are nominated by their staff ids; each must have been looked up. */
@Component({
  selector: 'app-facilitators',
  imports: [UI, CrcCardComponent],
  template: `
    <app-crc-card
      heading="அடுத்த மாதம் நடைபெற இருக்கும் CRC கூட்டத்திற்கு தங்கள் மையத்தில் ஏதுவாளராக (Facilitator) செயல்பட இருவரை நியமனம் செய்யவும்"
      [time]="time()"
    >
      @if (withLimit()) {
        <p>Maximum Character Limit 200</p>
      }
      <ng-container [formGroup]="form()">
        @for (n of [1, 2]; track n) {
          @let person = 'ஏதுவாளர் (Facilitator ) ' + n;
          <div role="group" [attr.aria-label]="person">
            <h3>{{ person }}</h3>
            <app-field label="Staff ID" message="Field is required" [attr.data-gap]="isWrong(n) ? '' : null">
              <ion-input [formControlName]="'Nominee' + n" [maxlength]="8" />
            </app-field>
            <app-action fill="outline" free [run]="onKeyUps(n)" [attr.data-gap]="checkedOf(n) ? null : ''">
              Click to View Staff Name
            </app-action>
            <p class="name" aria-live="polite" [class.unknown]="!checkedOf(n)?.name">{{ nameOf(n) }}</p>
          </div>
        }
      </ng-container>
    </app-crc-card>
  `,
  styles: `
    h3 {
      margin: 4px 0 12px;
      font-size: 1rem;
      font-weight: 600;
    }
    app-action {
      display: block;
    }
    p {
      margin: 0 0 16px;
      color: var(--app-muted);
    }
    .name {
      min-height: 1.5em;
      margin-top: 8px;
      font-weight: 600;
      color: var(--ion-color-success);
    }
    .unknown {
      color: var(--ion-color-danger);
    }
  `,
  providers: [Transfers], // to look up a name waits for no file of the page
})
export class FacilitatorNominationCard {
  private readonly ulorService = inject(UlorService);
  private readonly alertService = inject(AlertService);

  /** With the controls Nominee1 and Nominee2. */
  readonly form = input.required<FormGroup>();
  readonly time = input.required<string>();
  readonly withLimit = input(false, { transform: booleanAttribute });

  private readonly checked = signal<Record<number, Checked>>({});

  private readonly idOf = (n: number): string => this.form().get(`Nominee${n}`)!.value ?? '';

  /** Of the id that stands there now. */
  protected checkedOf(n: number): Checked | undefined {
    const checked = this.checked()[n];
    return checked?.id === this.idOf(n) ? checked : undefined;
  }

  protected nameOf(n: number) {
    const checked = this.checkedOf(n);
    return checked && (checked.name ?? 'Plaese Give Valid Teacher ID');
  }

  protected readonly onKeyUps = (n: number) => async () => {
    const id = this.idOf(n);
    const answer = await this.ulorService.getTeacherInfo(id);
    if (!answer) return this.alertService.refused(answer);
    const name = rowsOf(answer)[0]?.TchrName;
    this.checked.update((checked) => ({ ...checked, [n]: { id, name } }));
  };

  /** Nobody has the id, or it is that of the first one again. */
  protected isWrong(n: number): boolean {
    const checked = this.checkedOf(n);
    return !!checked && (!checked.name || (n === 2 && checked.id === this.idOf(1)));
  }

  /** Whether they are two people, both known; else shows where not. */
  isPair(): boolean {
    const isPair = [1, 2].every((n) => this.checkedOf(n) && !this.isWrong(n));
    if (!isPair) {
      this.alertService.error('Invalid Facilitator ID');
      showFirstGap();
    }
    return isPair;
  }
}
