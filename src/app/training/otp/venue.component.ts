/*
 * Draws the venue part of a session form that belongs to the parent, and makes required the fields
 * that the chosen venue needs. The template switches on entered().venue, so the parent has to keep
 * that input in step with the form. A typed code goes through schoolOfCode to an answer, and from
 * this one answer come both the school's line under the field and the error alert. Before a save
 * the parent can await found, which uses the same answer again if there is one.
 */
import { booleanAttribute, Component, computed, effect, inject, input, untracked } from '@angular/core';
import { FormGroup, Validators } from '@angular/forms';
import type { VenueSchool } from '../../core/api/training';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { ResponseEnvelope, rowsOf } from '../../core/http/envelope';
import { schoolOfCode } from '../../core/school/school-of-code';
import { UI } from '../../core/ui/ui';
import { SessionLists } from './session-lists';
import { OTHER, SCHOOL } from './sessions';

/**
 * The controls that depend on the venue. Both the reset and the validators run over this list, so
 * a control left out would keep its old value and rule when the venue changes.
 */
const FIELDS = ['udisecode', 'district', 'location'];

const UNKNOWN_CODE = 'Please Enter Valid UdiseCode';
export const SHORT_CODE = 'Please Enter 11 Digit UdiseCode';

/** Each kind of venue is told by other fields of the form. */
export function demandVenue(form: FormGroup, venue: string) {
  // Whatever is not OTHER counts as a school, also an empty venue: then only udisecode is
  // required, and district and location are freed.
  const demanded = venue === OTHER ? ['district', 'location'] : ['udisecode'];
  for (const name of FIELDS) {
    const control = form.get(name);
    // This replaces the validators the control had, and null removes them. A form without one of
    // these controls is passed over by the optional call.
    control?.setValidators(demanded.includes(name) ? Validators.required : null);
    // Angular doesn't check a control again when its validators change; without this the form
    // would keep the validity of the former venue.
    control?.updateValueAndValidity();
  }
}

/** Where a session is held: in a school or, with a place to name or without, elsewhere in a district. */
@Component({
  selector: 'app-venue',
  imports: [UI],
  template: `
    <ng-container [formGroup]="form()">
      <app-field label="Venue" required [message]="message()">
        <ion-radio-group formControlName="venue" (ionChange)="getRadioValue($event.detail.value)">
          <ion-radio labelPlacement="end" [value]="SCHOOL">School</ion-radio>
          <ion-radio labelPlacement="end" [value]="OTHER">Other</ion-radio>
        </ion-radio-group>
      </app-field>
      @if (entered().venue === OTHER) {
        @if (lists().districtList.hasFailed()) {
          <app-retry [run]="lists().districtList.again" />
        }
        <app-field label="District" required [message]="message()">
          <app-picker
            formControlName="district"
            codes
            placeholder="Select the District"
            [options]="lists().districts()"
          />
        </app-field>
        @if (withPlace()) {
          <app-field label="Name of Location" required [message]="message()">
            <ion-input formControlName="location" placeholder="Enter the Location" />
          </app-field>
        }
      } @else {
        <app-field label="UDISE Code" required [message]="message()">
          <ion-input formControlName="udisecode" type="tel" placeholder="Enter the Udisecode" [maxlength]="11" />
        </app-field>
        @if (school(); as school) {
          <p>{{ school.SclNam }} , {{ school.DistNam }}</p>
        }
      }
    </ng-container>
  `,
  styles: `
    p {
      margin: -8px 0 16px;
      font-weight: 500;
      line-height: 1.4;
      color: var(--ion-color-success);
    }
  `,
})
export class VenueComponent {
  private readonly ulorService = inject(UlorService);
  private readonly alertService = inject(AlertService);

  readonly form = input.required<FormGroup>();
  /** What the form holds now. */
  readonly entered = input.required<{ venue?: string; udisecode?: string }>();
  readonly lists = input.required<SessionLists>();
  readonly withPlace = input(false, { transform: booleanAttribute });
  /** Of an empty field. */
  readonly message = input.required<string>();

  protected readonly SCHOOL = SCHOOL;
  protected readonly OTHER = OTHER;

  /**
   * Given as a function, because a required input can't be read yet while the fields are
   * initialised.
   */
  private readonly getUdiseCode = schoolOfCode(() => this.entered().udisecode);
  protected readonly school = computed(() => knownSchool(this.getUdiseCode.answer()));

  constructor() {
    effect(() => {
      const answer = this.getUdiseCode.answer();
      // An answer that is still missing is no error.
      if (!answer || knownSchool(answer)) return;
      // The server's message is shown only when dataStatus is false and the message isn't empty.
      // Signals that the alert reads must not make this effect run again, hence untracked.
      untracked(() => this.alertService.error((!answer.dataStatus && answer.message) || UNKNOWN_CODE));
    });
  }

  protected getRadioValue(venue: string) {
    // Emptied before the rules change, so that a code typed for a school isn't left in the form of
    // another place.
    for (const name of FIELDS) this.form().get(name)?.reset();
    demandVenue(this.form(), venue);
  }

  /**
   * The school of the code, or null when there is none; asks once more when nobody has answered yet, and gives nothing when
   * that fails again. Says why there is no school.
   */
  async found(): Promise<VenueSchool | null | undefined> {
    // Only a missing answer is asked for again; one that came with dataStatus false is used as it
    // is.
    const answer = this.getUdiseCode.answer() ?? (await this.ulorService.getSchoolInfo(this.entered().udisecode));
    const school = knownSchool(answer);
    if (!answer) this.alertService.refused(answer);
    else if (!school) this.alertService.error(UNKNOWN_CODE);
    // A missing answer passes through as undefined, while an answer without a school becomes null,
    // so the caller can tell the two apart.
    return answer && (school ?? null);
  }
}

function knownSchool(answer: ResponseEnvelope<VenueSchool[]> | undefined): VenueSchool | undefined {
  // Only the first row counts, and a row whose SclId is empty or 0 is no school.
  const [school] = rowsOf(answer);
  return school?.SclId ? school : undefined;
}
