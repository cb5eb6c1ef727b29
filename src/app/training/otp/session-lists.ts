import { inject, signal } from '@angular/core';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { Row, rowsOf } from '../../core/http/envelope';
import { SqliteDbService } from '../../core/storage/sqlite-db.service';
import { PickerOption } from '../../core/ui/picker-dialog.component';

/** The programmes and districts that sessions are held in. A page's field. */
export class SessionLists {
  private readonly ulorService = inject(UlorService);
  private readonly alertService = inject(AlertService);
  private readonly database = inject(SqliteDbService);

  readonly programmes = signal<readonly PickerOption[]>([]);
  readonly districts = signal<readonly PickerOption[]>([]);

  /** False when one of them got no answer; a refusal is said. */
  async read(): Promise<boolean> {
    const isThere = await Promise.all([this.getPRogramList(), this.checkLocalDb()]);
    return isThere.every(Boolean);
  }

  readonly getRefreshMode = async () => {
    const answer = await this.ulorService.GetOtpPgrmList();
    if (answer?.dataStatus) this.programmes.set(programmeOptions(rowsOf(answer)));
  };

  private async getPRogramList(): Promise<boolean> {
    const answer = await this.ulorService.GetOtpPgrmList();
    if (answer?.dataStatus) this.programmes.set(programmeOptions(rowsOf(answer)));
    else if (answer) this.alertService.refused(answer);
    return !!answer;
  }

  /** Districts stay on the device until the logout. */
  private async checkLocalDb(): Promise<boolean> {
    const kept = (await this.database.getDataLocalDB('SELECT * FROM DistrictList'))?.rows ?? [];
    if (kept.length) this.districts.set(districtOptions(kept));
    return kept.length > 0 || this.getDistrictList();
  }

  private async getDistrictList(): Promise<boolean> {
    const answer = await this.ulorService.getDistrictList();
    if (!answer?.dataStatus) {
      if (answer) this.alertService.refused(answer);
      return !!answer;
    }
    const districts: Row[] = answer['hapitation'] ?? [];
    this.districts.set(districtOptions(districts));
    const rows = districts.map((row) => [null, row['DistId'], row['DistName'], row['DistrictName'], row['tamil_name']]);
    this.database.replaceRows('DistrictList', rows).catch((error: unknown) => console.error('DistrictList', error));
    return true;
  }
}

const programmeOptions = (rows: readonly Row[]) =>
  rows.map(({ IndxId, ProgramName }) => ({ value: String(IndxId), label: ProgramName }));

const districtOptions = (rows: readonly Row[]) =>
  rows.map(({ DistId, DistName }) => ({ value: String(DistId), label: DistName }));
