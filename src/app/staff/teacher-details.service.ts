import { inject, Injectable } from '@angular/core';
import type { TeacherPost } from '../core/api/staff';
import { UlorService } from '../core/api/ulor.service';
import { Code, ResponseEnvelope, rowsOf, sameCode } from '../core/http/envelope';
import { UserSessionService } from '../core/session/user-session.service';

/** Their leave is kept elsewhere. */
const PROFILE_ONLY = [100, 101, 102, 202, 203, 144];

/** What the leave pages ask the server with. */
export type TeacherDetails = Partial<Record<'Designation' | 'Category' | 'SchlId' | 'Gender', Code>>;

@Injectable({ providedIn: 'root' })
export class TeacherDetailsService {
  private readonly ulorService = inject(UlorService);
  private readonly session = inject(UserSessionService);

  hasProfileOnly(): boolean {
    return PROFILE_ONLY.some((type) => sameCode(type, this.session.teacher_type()));
  }

  ask(): Promise<ResponseEnvelope<TeacherPost[]> | undefined> {
    const isTeacher = [14, 8].some((type) => sameCode(type, this.session.ulor_usertype()));
    const flag = isTeacher && !this.hasProfileOnly() ? 1 : 2;
    return this.ulorService.getTeacherDetls(this.session.teacher_id(), flag);
  }
}

export function detailsIn(answer: ResponseEnvelope<TeacherPost[]>): TeacherDetails {
  const [row] = rowsOf(answer);
  return row ? { Designation: row.Desgn, Category: row.SchCat, SchlId: row.SchlId, Gender: row.gender } : {};
}
