import { inject, signal } from '@angular/core';
import { UlorService } from '../../core/api/ulor.service';
import { Row } from '../../core/http/envelope';
import { UserSessionService } from '../../core/session/user-session.service';
import { ownSections, staffMember } from '../section-lists';
import { getsMagazine } from './tracking-tiles';

/** The sections of classes 4 to 9 that the user teaches. Made in a page's field. */
export class OwnClasses {
  private readonly ulorService = inject(UlorService);
  private readonly session = inject(UserSessionService);

  /** Undefined until they are known. */
  readonly rows = signal<readonly Row[] | undefined>(undefined);
  readonly failed = signal(false);

  readonly read = async () => {
    if (this.session.isSchoolLogin()) return;
    const file = await this.ulorService.schoolFile(this.session.school_key_id(), 2);
    this.failed.set(!file);
    if (!file) return;
    const own = ownSections(file, staffMember(file, this.session.teacher_id()));
    this.rows.set(own.filter((row) => getsMagazine(row['class_id'])));
  };
}
