import { inject, signal } from '@angular/core';
import type { MappedSchool } from '../../core/api/sports';
import { UlorService } from '../../core/api/ulor.service';
import { rowsWithin } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';

/** The schools mapped to the teacher, asked of the server. Made in a page's field. */
export class MappedSchoolsOnline {
  private readonly ulorService = inject(UlorService);
  readonly rows = signal<readonly MappedSchool[]>([]);
  readonly list = new SavedRecord(
    () => this.ulorService.getMappedSchoolClass(),
    ({ result }) => this.rows.set(rowsWithin(result)),
  );
}
