import { inject, Injectable } from '@angular/core';
import { UlorService } from '../../core/api/ulor.service';
import { Code, ResponseEnvelope, rowsOf, sameCode } from '../../core/http/envelope';
import { UserSessionService } from '../../core/session/user-session.service';
import { KeyValueStoreService } from '../../core/storage/key-value-store.service';
import { today } from '../../core/ui/day';
import { ArtSessionGroup, courseWeek, withStatus } from './art-session';

/** The only kind of material there is. */
const VIDEO = 2;
const RATED = 'artRatedSessions';

/** What a resource person does with the groups of a school. */
@Injectable({ providedIn: 'root' })
export class ArtSessionsService {
  private readonly ulorService = inject(UlorService);
  private readonly session = inject(UserSessionService);
  private readonly store = inject(KeyValueStoreService);

  /** The groups and how far today's sessions have got. Undefined when either is not known. */
  async groups(): Promise<ArtSessionGroup[] | undefined> {
    const [arpId, schoolId] = [this.session.ulor_username(), this.session.school_key_id()];
    if (!schoolId) return [];
    const [groups, statuses] = await Promise.all([
      this.ulorService.ArpSchlSessDetails({ arpId, schoolId }),
      this.ulorService.ArpVerifyOtpGet({ ArpId: arpId, schlId: schoolId, SesDate: today() }),
    ]);
    return groups && statuses && withStatus(rowsOf(groups), rowsOf(statuses));
  }

  material(): Promise<ResponseEnvelope | undefined> {
    return this.ulorService.ArpCourMat({ ArpId: this.session.ulor_username(), ...courseWeek(), Type: VIDEO });
  }

  /** Whether the pupils of the session, by its row of the day, have their stars already. */
  async isRated({ IndexId }: ArtSessionGroup): Promise<boolean> {
    const rated = (await this.store.getData<Code[]>(RATED)) ?? [];
    return !!IndexId && rated.some((id) => sameCode(id, IndexId));
  }

  keepRated({ IndexId }: ArtSessionGroup) {
    return this.store.update<Code[]>(RATED, (rated) => [...(rated ?? []), IndexId]);
  }
}
