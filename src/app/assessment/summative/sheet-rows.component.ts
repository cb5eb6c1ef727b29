import { Component, inject, input, model } from '@angular/core';
import type { InputInputEventDetail, IonInputCustomEvent } from '@ionic/core';
import { AlertService } from '../../core/feedback/alert.service';
import { UI } from '../../core/ui/ui';
import { PupilDialogs } from '../framework/pupil-dialogs.service';
import { checkStdIsIn, lettersOf, noteOf, problemOf, pupilOf, SheetRow } from './answer-sheet';
import { MarkPupil } from './manual-marks';

/** The lines of an answer sheet, to be checked and corrected. */
@Component({
  selector: 'app-sheet-rows',
  imports: [UI],
  templateUrl: './sheet-rows.component.html',
  styleUrl: './sheet-rows.component.css',
})
export class SheetRowsComponent {
  private readonly alertService = inject(AlertService);
  private readonly dialogs = inject(PupilDialogs);

  readonly pupils = input.required<readonly MarkPupil[]>();
  readonly rows = model.required<SheetRow[]>();

  protected readonly pupilOf = pupilOf;
  protected readonly lettersOf = lettersOf;
  protected readonly noteOf = noteOf;
  protected readonly problemOf = problemOf;

  protected change(place: number, row: SheetRow) {
    this.rows.update((rows) => rows.with(place, row));
  }

  protected enterNumber(place: number, { target }: IonInputCustomEvent<InputInputEventDetail>) {
    const number = `${target.value}`;
    const row = checkStdIsIn(this.pupils(), { ...this.rows()[place], number });
    if (row.isInvalidId) {
      this.alertService.warning(`${number} You entered student id is invalid`);
      target.value = '';
    }
    this.change(place, row.isInvalidId ? { ...row, number: '', isInvalidId: false } : row);
  }

  protected async presentAlertConfirm(place: number) {
    const row = this.rows()[place];
    const pupil = pupilOf(this.pupils(), row.number);
    if (!pupil) {
      this.alertService.warning('Enter valid student id');
      return;
    }
    const skipped = await this.dialogs.presentAlertConfirm(pupil, pupil.cwsn_yn === 'Yes');
    if (skipped) this.change(place, { ...row, skipped });
  }
}
