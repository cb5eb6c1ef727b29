import { inject, Injectable } from '@angular/core';
import { UlorService } from '../../core/api/ulor.service';
import { Code } from '../../core/http/envelope';
import { UserSessionService } from '../../core/session/user-session.service';

/** A class section in a term of the reading campaign, named as in the pages' addresses. */
export interface TermSection {
  Term?: Code;
  Class?: Code;
  Section?: Code;
}

@Injectable({ providedIn: 'root' })
export class SectionReadingsService {
  private readonly ulorService = inject(UlorService);
  private readonly session = inject(UserSessionService);

  /** A section's pupils, each with the reading record that the server has. */
  readonly read = ({ Term, Class, Section }: TermSection) =>
    this.ulorService.ClsBookCountList({
      schId: this.session.school_key_id(),
      classId: Class,
      section: Section,
      term: Term,
    });
}
