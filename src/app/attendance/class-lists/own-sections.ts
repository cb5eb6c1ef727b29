import { inject, signal } from '@angular/core';
import { Code, Row, sameCode } from '../../core/http/envelope';
import { UserSessionService } from '../../core/session/user-session.service';
import { ClassSectionsService } from './class-sections.service';

/** The class sections of the login, to choose one of them. Made in a page's field. */
export class OwnSections {
  private readonly sections = inject(ClassSectionsService);
  readonly school = inject(UserSessionService).school_name();

  /** The class whose sections show. */
  readonly chosen = signal<Code>(undefined);
  readonly rows = signal<readonly Row[] | undefined>(undefined);
  readonly failed = signal(false);

  /** An `id` of 1 keeps the class that was chosen before. */
  enter(id: Code) {
    if (!sameCode(id, 1)) this.chosen.set(undefined);
    return this.read();
  }

  readonly read = async () => {
    const rows = await this.sections.find();
    this.rows.set(rows);
    this.failed.set(!rows);
  };
}
