import { inject, Injectable } from '@angular/core';
import type { AllocatedGroup, StudListEntry } from '../../core/api/art';
import { UlorService } from '../../core/api/ulor.service';
import { Row, rowsWithin } from '../../core/http/envelope';
import { UserSessionService } from '../../core/session/user-session.service';
import { artPupils } from './art-pupils';

/** The art programme of the user's school. Each promise gives undefined when the server can't be asked. */
@Injectable({ providedIn: 'root' })
export class ArtSchoolService {
  private readonly ulorService = inject(UlorService);

  readonly id = inject(UserSessionService).school;

  /** Those of classes 6 to 9. */
  async pupils(): Promise<Row[] | undefined> {
    const file = await this.ulorService.schoolFile(this.id(), 1);
    return file && (artPupils(file) ?? []);
  }

  /** The groups of all batches. */
  async groups(): Promise<AllocatedGroup[] | undefined> {
    const answer = await this.ulorService.AllocateSchlGroups({ school_id: this.id() });
    return answer && rowsWithin(answer.result);
  }

  /** Who is in which group. */
  async members(): Promise<StudListEntry[] | undefined> {
    const answer = await this.ulorService.GetStudList(this.id());
    return answer && rowsWithin(answer.result);
  }
}
