import { inject, signal } from '@angular/core';
import { UlorService } from '../../core/api/ulor.service';
import { Code, Row } from '../../core/http/envelope';
import { UserSessionService } from '../../core/session/user-session.service';
import { ownSections, staffMember } from '../section-lists';

/** The sections that the user teaches; a school's own login has none. Made in a page's field. */
export class OwnClasses {
  private readonly ulorService = inject(UlorService);
  private readonly session = inject(UserSessionService);

  /** Undefined until they are known. */
  readonly rows = signal<readonly Row[] | undefined>(undefined);
  readonly failed = signal(false);

  /** Only of the classes that it lets pass, and of staff in these lists of the school; of anybody unless told. */
  constructor(
    private readonly test: (classId: Code) => boolean = () => true,
    private readonly lists?: string[],
  ) {}

  readonly read = async () => {
    if (this.session.isSchoolLogin()) return this.rows.set([]);
    const file = await this.ulorService.schoolFile(this.session.school_key_id(), 2);
    this.failed.set(!file);
    if (!file) return;
    const own = ownSections(file, staffMember(file, this.session.teacher_id(), this.lists));
    this.rows.set(own.filter((row) => this.test(row['class_id'])));
  };
}
