import { inject, signal } from '@angular/core';
import { UlorService } from '../core/api/ulor.service';
import { Row, rowsOf } from '../core/http/envelope';
import { SqliteDbService } from '../core/storage/sqlite-db.service';
import { PickerOption } from '../core/ui/picker-dialog.component';

/** The trainings, kept on the device until somebody asks for them anew. A page's field. */
export class ProgrammeList {
  private readonly ulorService = inject(UlorService);
  private readonly database = inject(SqliteDbService);

  readonly options = signal<readonly PickerOption[]>([]);

  /** False when there is none and nobody answered. */
  async checkLocalProgramList(): Promise<boolean> {
    const kept = (await this.database.getDataLocalDB('SELECT * FROM OtpProgramList'))?.rows ?? [];
    if (kept.length) this.options.set(optionsOf(kept));
    return kept.length > 0 || this.fetch();
  }

  readonly getRefreshMode = () => this.fetch();

  private async fetch(): Promise<boolean> {
    const answer = await this.ulorService.GetOtpPgrmList();
    if (!answer?.dataStatus) return !!answer;
    const programmes = rowsOf(answer);
    this.options.set(optionsOf(programmes));
    const rows = programmes.map(({ IndxId, ProgramName }) => [null, IndxId, ProgramName]);
    this.database.replaceRows('OtpProgramList', rows).catch((error: unknown) => console.error('OtpProgramList', error));
    return true;
  }
}

const optionsOf = (rows: readonly Row[]) =>
  rows.map(({ IndxId, ProgramName }) => ({ value: IndxId, label: ProgramName }));
