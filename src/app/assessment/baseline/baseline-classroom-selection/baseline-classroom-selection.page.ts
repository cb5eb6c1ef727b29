/*
 * Lets the teacher pick a class and subject for a baseline assessment and prepares the pupils for
 * it. Entering the page sets the assessment type, starts fetching the question file and loads the
 * windows and taught classes from which the buttons are built. Pressing a button gathers the
 * pupils with their questions, lays known results over them, stores the whole as the open class
 * and moves on to the pupil list.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { NavController } from '@ionic/angular/nav-controller';
import { AssessmentFilesService } from '../../../core/api/assessment-files.service';
import { AlertService } from '../../../core/feedback/alert.service';
import { Row } from '../../../core/http/envelope';
import { AppEnvironment } from '../../../core/settings/app-environment';
import { UI } from '../../../core/ui/ui';
import { ApiService } from '../../framework/api.service';
import { ClassChoice, ClassChoiceComponent } from '../../framework/class-choice.component';
import { ClassSubject } from '../../framework/classroom-lists';
import { OfflineQueueService } from '../../framework/offline-queue.service';
import { OpenClassService } from '../../framework/open-class.service';
import { levelList, questionGroups, questionsOf } from '../../framework/questions';
import { parsedList } from '../../framework/records';
import { TaughtClasses } from '../../framework/taught-classes';
import { userInfo } from '../../framework/user-info';
import { BaselineClass, BaselinePupil, waitingResult, withResult } from '../baseline-class';

/**
 * Carries the taught class along with the button's text and window, so the press handler needs no
 * second lookup.
 */
interface Choice extends ClassChoice {
  row: ClassSubject;
}

/** A button for each class and subject of the teacher that has a baseline window; open ones can be pressed. */
@Component({
  selector: 'app-baseline-classroom-selection',
  imports: [UI, ClassChoiceComponent],
  templateUrl: './baseline-classroom-selection.page.html',
})
export default class BaselineClassroomSelectionPage {
  private readonly apiService = inject(ApiService);
  private readonly alertService = inject(AlertService);
  private readonly classes = inject(OpenClassService);
  private readonly files = inject(AssessmentFilesService);
  private readonly queue = inject(OfflineQueueService);
  private readonly environment = inject(AppEnvironment);
  private readonly nav = inject(NavController);
  private readonly user = userInfo();

  /** The assessment type. */
  readonly id = input<string>();

  protected readonly taught = new TaughtClasses();
  protected readonly missing = signal(false);
  /**
   * A row without a window gives no button. For one named '3 A' with the subject 'Tamil' the text
   * is '3 A Tamil'.
   */
  protected readonly rows = computed(() =>
    this.taught.rows().flatMap((row): Choice[] => {
      const window = this.apiService.windowOf(row.classid, row.subject_id);
      return window ? [{ text: `${row.name} ${row.subject}`, row, window }] : [];
    }),
  );

  async ionViewWillEnter() {
    if (this.id() !== undefined) this.apiService.setdataassessed_typeid(this.id());
    // Not awaited: the file is only requested early here, and a press asks for it again and waits
    // for the result.
    this.questionFile();
    await this.load();
  }

  protected readonly load = async () => {
    const [windows] = await Promise.all([this.apiService.getAppsetting(), this.taught.read()]);
    // `taught.missing()` is read after both requests have ended, so it speaks of this load and not
    // the one before.
    this.missing.set(this.taught.missing() || !windows);
  };

  /**
   * The order matters: questions first, because the pupils' levels are built from them, then the
   * pupils, and only then the stored class. `isAsked` is called after the slow part; if it says no
   * by then, the open class and the page stay as they were.
   */
  protected readonly Onnextnavigate = async ({ row, window }: Choice, isAsked: () => boolean) => {
    const file = await this.questionFile();
    if (!file) {
      this.alertService.refused(undefined, 'The questions could not be loaded. Please try again with a connection');
      return;
    }
    const studentlist = await this.pupils(row, window.question_set, file);
    // Only undefined stops here. An empty list is truthy, so a class without pupils is opened all
    // the same.
    if (!studentlist || !isAsked()) return;
    const chosen: BaselineClass = {
      studentlist,
      classdata: row.classid,
      subject: row.subject,
      subjectkey: row.subject_id,
    };
    // Awaited before the navigation, so that the pupil page does not start on the class chosen
    // before.
    await this.classes.open('Baselineassessment', chosen);
    // The Set removes entries that pupils share, and without an await the media do not hold up the
    // navigation.
    this.apiService.fetchMedia(new Set(studentlist.flatMap((pupil) => pupil.questionset.flatMap(questionsOf))));
    await this.nav.navigateForward('/tabs/baseline-students');
  };

  /** The pupils of the class with their questions and what is known of them; undefined when the server refused. */
  private async pupils(row: ClassSubject, questionSet: string | undefined, file: Row) {
    const { username, school_id } = this.user.value() ?? {};
    const answer = await this.apiService.getStudentsQuestions({
      assessment_type: this.apiService.getdataassessed_typeid(),
      class: row.classid,
      medium: '2',
      subject: row.subject_id,
      school_id,
      class_sections: row.section,
      academic_year: this.apiService.getacadamic_yearid(),
    });
    if (!this.apiService.succeeded(answer)) return undefined;
    const groups = questionGroups(file, row.subject_id, row.classid, questionSet);
    // The spread comes first, so the fresh values override fields of the same name from the
    // server. Pupils start as neither assessed nor skipped; what is known of them is added at the
    // end.
    const pupils = parsedList(answer.records).map((pupil): BaselinePupil => ({
      ...pupil,
      score: null,
      isAssessed: false,
      isSkipped: false,
      skippedReason: '',
      checkStatus: false,
      questionset: levelList(groups, pupil, row.classid),
    }));
    // Must come before the next request, which takes its assess_id from the first pupil.
    if (!pupils.length) return pupils;

    // Read first: what is sent while the server answers would be in neither list.
    const waiting = (await this.queue.rows('remainguser')).map(waitingResult);
    const { assess_id } = pupils[0];
    const submitted = await this.apiService.getassessedStudentsQuestions({ username, assess_id, school_id });
    // Without the submitted results the whole list is given up; otherwise pupils already assessed
    // would appear as still open.
    if (!this.apiService.succeeded(submitted)) return undefined;
    // What still waits on the device is newer than what the server has.
    const results = [...parsedList(submitted.record), ...waiting];
    // A pupil for whom no result is found comes back unchanged and so remains open.
    return pupils.map((pupil) => withResult(pupil, results));
  }

  private questionFile() {
    return this.files.file('question_type1', this.environment.BaseLineJSONLive);
  }
}
