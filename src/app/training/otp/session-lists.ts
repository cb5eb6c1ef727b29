import { inject, signal } from '@angular/core';
import type { TrainingProgramme } from '../../core/api/training';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { Row, rowsOf, rowsWithin } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { SqliteDbService } from '../../core/storage/sqlite-db.service';
import { PickerOption } from '../../core/ui/picker-dialog.component';

/** The programmes and districts that sessions are held in. Only their own fields wait for them. A page's field. */
export class SessionLists {
  private readonly ulorService = inject(UlorService);
  private readonly alertService = inject(AlertService);
  private readonly database = inject(SqliteDbService);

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

  /** Districts stay on the device until the logout. */
  private async checkLocalDb(): Promise<readonly Row[] | undefined> {
    const kept = (await this.database.getDataLocalDB('SELECT * FROM DistrictList'))?.rows ?? [];
    if (kept.length) return kept;
    const answer = await this.ulorService.getDistrictList();
    if (!answer) return undefined;
    if (!answer.dataStatus) this.alertService.refused(answer);
    const districts = answer.dataStatus ? rowsWithin(answer['hapitation']) : [];
    const rows = districts.map((row) => [null, row['DistId'], row['DistName'], row['DistrictName'], row['tamil_name']]);
    this.database.replaceRows('DistrictList', rows).catch((error: unknown) => console.error('DistrictList', error));
    return districts;
  }
}

const programmeOptions = (rows: readonly TrainingProgramme[]) =>
  rows.map(({ IndxId, ProgramName }) => ({ value: String(IndxId), label: ProgramName }));

const districtOptions = (rows: readonly Row[]) =>
  rows.map(({ DistId, DistName }) => ({ value: String(DistId), label: DistName }));
