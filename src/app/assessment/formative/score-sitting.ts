import { inject } from '@angular/core';
import { patiently } from '../../core/feedback/patiently';
import { Code } from '../../core/http/envelope';
import { UserSessionService } from '../../core/session/user-session.service';
import { KnownResult } from '../framework/answers';
import { samePupil } from '../framework/offline-queue.service';
import { ClassPupil, OpenClass } from '../framework/open-class.service';
import { QUEUES } from '../framework/queue-rules';
import { SavedResults, ScoreQueue } from '../framework/results';
import { hasId, sameScores } from '../framework/scores';
import { Sitting, SittingPlan } from '../framework/sitting';
import { parsedList } from '../framework/records';

/** A sitting whose results are the pupils themselves, with their scores. */
export class ScoreSitting<C extends OpenClass = OpenClass> extends Sitting<ClassPupil, C> {
  private readonly session = inject(UserSessionService);
  private readonly savedResults = inject(SavedResults);

  constructor(
    private readonly scorePlan: SittingPlan<ClassPupil> & {
      queue: ScoreQueue;
      /** The pupil with what is known of the scores. */
      known: (pupil: ClassPupil, assess_id: Code, result: KnownResult) => ClassPupil;
      /** Shows what another phone has made of the pupil. */
      show: () => Promise<unknown>;
    },
  ) {
    super(scorePlan);
  }

  /** Records the pupil in this state. What another phone has made of the stored scores meanwhile is shown instead. */
  async saveWith(state: Partial<ClassPupil>) {
    const isOvertaken = await this.first(this.isOvertaken(), () => this.resultWith(state));
    if (isOvertaken) {
      this.alertService.overtaken();
      await this.scorePlan.show();
    }
    if (isOvertaken !== false) return;
    const pupil = this.resultWith(state);
    await this.save(pupil, pupil);
  }

  resultWith = (state: Partial<ClassPupil>): ClassPupil => ({
    ...this.listed(),
    ...this.marks(),
    udise_code: this.session.udise_code(),
    ...state,
  });

  /** Whether the server has other scores than those that the page was opened with; the class learns them. */
  private async isOvertaken(): Promise<boolean> {
    const { queue, known } = this.scorePlan;
    const pupil = this.pupil()!;
    const shown = parsedList(pupil.scores);
    if (!shown.some(hasId) || !this.network.isOnline()) return false;
    const own = (await this.queue.rows(queue)).findLast((row) => samePupil(row, pupil));
    if (own && (!own.isPost || own.isUploaded)) return false; // what the server has is older
    const saved = await patiently(this.savedResults.scores(queue, { anew: true }), undefined, 5000);
    const result = saved?.find(({ student_id, assess_id }) => samePupil({ user_id: student_id, assess_id }, pupil));
    if (!result || sameScores(shown, parsedList(result.scores), QUEUES[queue].scoreId!)) return false;
    await this.classes.update<ClassPupil>(QUEUES[queue].record, (row) =>
      samePupil(row, pupil) ? known(row, row.assess_id, result) : row,
    );
    return true;
  }
}
