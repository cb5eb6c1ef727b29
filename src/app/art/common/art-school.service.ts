import { inject, Injectable } from '@angular/core';
import { UlorService } from '../../core/api/ulor.service';
import { ResponseEnvelope, Row } from '../../core/http/envelope';
import { UserSessionService } from '../../core/session/user-session.service';
import { artPupils } from './art-pupils';

/** An answer's rows, whether or not it calls itself a success: nothing saved yet is refused by some. */
export const listOf = (answer: ResponseEnvelope): Row[] => (Array.isArray(answer.result) ? answer.result : []);

/** The art programme of the user's school. Each promise gives undefined when the server can't be asked. */
@Injectable({ providedIn: 'root' })
export class ArtSchoolService {
  private readonly ulorService = inject(UlorService);
  private readonly session = inject(UserSessionService);

  readonly id = () => this.session.school_key_id();

  /** Those of classes 6 to 9. */
  async pupils(): Promise<Row[] | undefined> {
    const file = await this.ulorService.schoolFile(this.id(), 1);
    return file && (artPupils(file) ?? []);
  }

  /** The groups of all batches. */
  async groups(): Promise<Row[] | undefined> {
    const answer = await this.ulorService.AllocateSchlGroups({ school_id: this.id() });
    return answer && listOf(answer);
  }

  /** Who is in which group. */
  async members(): Promise<Row[] | undefined> {
    const answer = await this.ulorService.GetStudList(this.id());
    return answer && listOf(answer);
  }
}
