import { inject, Injectable } from '@angular/core';
import type { ArtCourseMaterial, ArtGroupUpload, ArtPupilRating, ArtSessionGroup } from '../../core/api/art';
import { UlorService } from '../../core/api/ulor.service';
import { AlertService } from '../../core/feedback/alert.service';
import { Code, ResponseEnvelope, rowsOf, sameCode } from '../../core/http/envelope';
import { FIRST_COUNTS, UnansweredService } from '../../core/http/unanswered.service';
import { UserSessionService } from '../../core/session/user-session.service';
import { KeyValueStoreService } from '../../core/storage/key-value-store.service';
import { today } from '../../core/ui/day';
import { courseWeek, withStatus } from './art-session';

/** The only kind of material there is. */
const VIDEO = 2;
/** Outlives an expired login, as what got no answer does: nobody is rated twice. */
const RATED = 'unanswered/artRated';

/** In place of an answer: the user doesn't send it again, and nobody knows whether it has arrived. */
export const LEFT_AT_THAT: ResponseEnvelope = { dataStatus: false };

/** What a resource person does with the groups of a school. */
@Injectable({ providedIn: 'root' })
export class ArtSessionsService {
  private readonly ulorService = inject(UlorService);
  private readonly session = inject(UserSessionService);
  private readonly store = inject(KeyValueStoreService);
  private readonly alertService = inject(AlertService);
  private readonly unanswered = inject(UnansweredService);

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

  material(): Promise<ResponseEnvelope<ArtCourseMaterial[]> | undefined> {
    return this.ulorService.ArpCourMat({ ArpId: this.session.ulor_username(), ...courseWeek(), Type: VIDEO });
  }

  /** Whether the pupils of the session, by its row of the day, have their stars already. */
  async isRated({ IndexId }: ArtSessionGroup): Promise<boolean> {
    const rated = (await this.store.getData<Code[]>(RATED)) ?? [];
    return !!IndexId && rated.some((id) => sameCode(id, IndexId));
  }

  /** Who doesn't send the stars again goes on as if they had arrived. */
  rate(row: ArtSessionGroup, records: ArtPupilRating[]): Promise<ResponseEnvelope | undefined> {
    const kind = `artRatings/${row.IndexId}`;
    return this.unanswered.inTurn(kind, records, async () => {
      if (await this.isRated(row)) {
        this.alertService.warning(FIRST_COUNTS, 4000);
        return LEFT_AT_THAT;
      }
      const answer = await this.sendOnce(kind, () => this.ulorService.ArpStudRating({ records }));
      if (!answer?.dataStatus && answer !== LEFT_AT_THAT) return answer;
      await this.store.update<Code[]>(RATED, (rated) => [...(rated ?? []), row.IndexId]);
      await this.unanswered.settled(kind);
      return answer;
    });
  }

  /** The files of a group's session on a day. */
  prove(group: Code, day: string, records: ArtGroupUpload): Promise<ResponseEnvelope | undefined> {
    const kind = `artProof/${group}/${day}`;
    const post = () => this.ulorService.ArpFileUploads({ records });
    return this.unanswered.inTurn(kind, records, () => this.sendOnce(kind, post));
  }

  /** The server doesn't tell these again: after a try that got no answer the user decides whether they go out anew. */
  private async sendOnce(kind: string, post: () => Promise<ResponseEnvelope | undefined>) {
    const isMeant = !(await this.unanswered.sent(kind)) || (await this.isAgain());
    return isMeant ? this.unanswered.send(kind, true, post) : LEFT_AT_THAT;
  }

  private isAgain(): Promise<boolean> {
    const text = 'This was sent, but no answer came. It may have arrived. Submit it again?';
    return this.alertService.confirm('Submit again?', text, 'Yes', 'No', { backdropDismiss: false });
  }
}
