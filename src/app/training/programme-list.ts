import { inject, signal } from '@angular/core';
import { UlorService } from '../core/api/ulor.service';
import { Row, rowsOf } from '../core/http/envelope';
import { PickerOption } from '../core/ui/picker-dialog.component';
import { KeptTablesService } from './kept-tables.service';

const TABLE = 'OtpProgramList';
const COLUMNS = ['IndxId', 'ProgramName'];

/** The trainings, kept on the device until the next login, or until somebody asks for them anew. A page's field. */
export class ProgrammeList {
  private readonly ulorService = inject(UlorService);
  private readonly tables = inject(KeptTablesService);

  readonly options = signal<readonly PickerOption[]>([]);

  /** False when there is none and nobody answered. */
  async checkLocalProgramList(): Promise<boolean> {
    const rows = await this.tables.rows(TABLE, COLUMNS, () => this.fetch());
    if (rows) this.options.set(optionsOf(rows));
    return !!rows;
  }

  readonly getRefreshMode = async () => {
    const rows = await this.fetch();
    if (!rows) return;
    this.options.set(optionsOf(rows));
    void this.tables.replace(TABLE, COLUMNS, rows);
  };

  private async fetch() {
    const answer = await this.ulorService.GetOtpPgrmList();
    return answer && (answer.dataStatus ? rowsOf(answer) : null);
  }
}

const optionsOf = (rows: readonly Row[]) =>
  rows.map(({ IndxId, ProgramName }) => ({ value: IndxId, label: ProgramName }));
