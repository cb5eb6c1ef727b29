import { inject, signal } from '@angular/core';
import type { TrainingProgramme } from '../../core/api/training';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { Row, rowsOf, rowsWithin } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { PickerOption } from '../../core/ui/picker-dialog.component';
import { KeptTablesService } from '../kept-tables.service';

/** The programmes and districts that sessions are held in. Only their own fields wait for them. A page's field. */
export class SessionLists {
  private readonly ulorService = inject(UlorService);
  private readonly alertService = inject(AlertService);
  private readonly tables = inject(KeptTablesService);

  readonly programmes = signal<readonly PickerOption[]>([]);
  readonly programmeList = new SavedRecord(
    () => this.ulorService.GetOtpPgrmList(),
    (answer) => {
      if (answer.dataStatus) this.programmes.set(programmeOptions(rowsOf(answer)));
      else this.alertService.refused(answer);
    },
  );

  readonly districts = signal<readonly PickerOption[]>([]);
  readonly districtList = new SavedRecord<void, readonly Row[]>(
    () => this.checkLocalDb(),
    (rows) => this.districts.set(districtOptions(rows)),
  );

  /** What is known stays meanwhile. */
  read() {
    void this.programmeList.read();
    void this.districtList.read();
  }

  readonly getRefreshMode = async () => {
    const answer = await this.ulorService.GetOtpPgrmList();
    if (answer?.dataStatus) this.programmes.set(programmeOptions(rowsOf(answer)));
  };

  private checkLocalDb() {
    return this.tables.rows('DistrictList', ['DistId', 'DistName', 'DistrictName', 'tamil_name'], async () => {
      const answer = await this.ulorService.getDistrictList();
      if (answer && !answer.dataStatus) this.alertService.refused(answer);
      return answer && (answer.dataStatus ? rowsWithin(answer['hapitation']) : null);
    });
  }
}

const programmeOptions = (rows: readonly TrainingProgramme[]) =>
  rows.map(({ IndxId, ProgramName }) => ({ value: String(IndxId), label: ProgramName }));

const districtOptions = (rows: readonly Row[]) =>
  rows.map(({ DistId, DistName }) => ({ value: String(DistId), label: DistName }));
