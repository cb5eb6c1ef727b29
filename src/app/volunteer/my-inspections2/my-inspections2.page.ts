import { Component, computed, inject, signal } from '@angular/core';
import { UlorService } from '../../core/api/ulor.service';
import { CentreQuestion, SurveyAnswerRow } from '../../core/api/volunteer';
import { UploadService } from '../../core/files/upload.service';
import { rowsWithin, sameCode } from '../../core/http/envelope';
import { SavedRecord } from '../../core/http/saved-record';
import { UserSessionService } from '../../core/session/user-session.service';
import { dayText } from '../../core/ui/day';
import { inSteps } from '../../core/ui/in-steps';
import { keepListPlace } from '../../core/ui/list-place';
import { onLateSave } from '../../core/ui/on-late-save';
import { UI } from '../../core/ui/ui';
import { ListedVisit, VisitListComponent } from '../visit-list.component';
import { KIND } from '../volunteer-inspection2/centre-questions';
import { CentreQuestionsService } from '../volunteer-inspection2/centre-questions.service';
import { QUESTION_GROUP } from '../volunteer-inspection2/centre-visit';
import { meaningOf } from './answer-meaning';

/** The centre visits that were submitted, and what was answered in each. */
@Component({
  selector: 'app-my-inspections2',
  imports: [UI, VisitListComponent],
  templateUrl: './my-inspections2.page.html',
  styleUrl: './my-inspections2.page.css',
})
export default class MyInspections2Page {
  private readonly ulorService = inject(UlorService);
  private readonly session = inject(UserSessionService);
  private readonly uploads = inject(UploadService);
  private readonly centreQuestions = inject(CentreQuestionsService);

  protected readonly dayText = dayText;
  protected readonly visits = signal<readonly ListedVisit<SurveyAnswerRow[]>[]>([]);
  protected readonly drawn = inSteps(this.visits);
  protected readonly opened = signal<ListedVisit<SurveyAnswerRow[]> | undefined>(undefined);
  private readonly questions = signal<readonly CentreQuestion[]>([]);
  /** Each with its place among all questions. */
  protected readonly answers = computed(() =>
    (this.opened()?.data ?? [])
      .map((answer, index) => ({
        label: `${index + 1}. ${answer.Que_Text ?? ''}`,
        question: answer.Que_Text,
        kind: answer.RespInt,
        text: String(answer.volun_response_text ?? ''),
      }))
      .filter(({ text }) => text)
      .map((answer) => ({
        ...answer,
        meaning: meaningOf(answer, this.questions()),
        isPhoto: sameCode(answer.kind, KIND.photo),
      })),
  );

  protected readonly list = new SavedRecord(
    () => this.ulorService.getMyInspectionListUpdated(this.session.teacher_id(), QUESTION_GROUP),
    ({ result }) =>
      this.visits.set(
        rowsWithin(result)
          .toReversed()
          .map((row) => ({
            day: row.srvyDt,
            name: row.vol_Name,
            phone: row.vol_PhnNo,
            district: row.district_name,
            data: rowsWithin(row.Answers),
          })),
      ),
  );

  constructor() {
    keepListPlace(() => !this.opened() && this.list.isKnown());
    onLateSave(this.list.again);
  }

  async ionViewWillEnter() {
    this.opened.set(undefined);
    await this.list.read();
    if (this.visits().length) this.questions.set((await this.centreQuestions.read()) ?? []);
  }

  protected readonly toList = () => this.opened.set(undefined);

  protected readonly view = (key: string) => this.uploads.openStored(key, 'Error in getting image file');
}
