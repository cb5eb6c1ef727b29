import { computed, inject, signal } from '@angular/core';
import { ActivatedRoute } from '@angular/router';
import { NavController } from '@ionic/angular/nav-controller';
import { AssessmentFilesService } from '../../core/api/assessment-files.service';
import { Code } from '../../core/http/envelope';
import { inSteps } from '../../core/ui/in-steps';
import { AssessmentWindow } from './answers';
import { ApiService } from './api.service';
import { sectionsTaught } from './classroom-lists';
import { ClassPupil, nextPupil, OpenClass, OpenClassService, OpenedClass } from './open-class.service';
import { ClassKey } from './queue-rules';
import { findWindow, inClass, isOpen, studentOrder } from './records';

/** What one kind of assessment says about the list of its pupils. */
export interface PupilListPlan {
  heading: string;
  /** Shows who is logged in under the heading. */
  tellsUser?: boolean;
  /** Shows the app's version at the end. */
  tellsVersion?: boolean;
  /** Where the back arrow leads when there was no page before. */
  back: string;
  /** The class that is listed. */
  record: ClassKey;
  /** The type of its windows, or what finds the window of the opened class. */
  window: number | ((chosen: OpenClass) => Promise<AssessmentWindow | undefined>);
  note?: string;
  /** Says what is assessed. */
  title: (chosen: OpenClass, term: string) => string;
  /** Counts who is fully, partially and not yet recorded, in place of how many are assessed. */
  countsRecorded?: boolean;
  /** Lists nobody while the window names no question set. */
  needsQuestionSet?: boolean;
  /** A search finds the pupils of all sections. */
  searchesClass?: boolean;
  /** A column with each pupil's place, and one with the score. */
  places?: boolean;
  scores?: boolean;
  statusOf: (pupil: ClassPupil) => string;
  /** Who can be recorded again from the list. Those who were skipped, unless it says who. */
  canEdit?: (pupil: ClassPupil) => boolean;
  /** The word on the button that records. */
  button: string;
  /** The page that records the pupil or, with `all`, everybody at once. */
  page: string;
  all?: boolean;
  /** When nobody is left to be recorded: what is said, and where it leads. */
  end?: { text: string; path: string };
}

const SKIPPED = ['Absent', 'Absent_today', 'Long absent', 'Long_Absent', 'Cwsn', 'CWSN_student'];
export const wasSkipped = (pupil: ClassPupil) => SKIPPED.includes(pupil.status_of_assessed ?? '');

const isDone = (pupil: ClassPupil) => !!(pupil.isAssessed || pupil.isSkipped);

/** The status in words, each beginning large: "long_absent" is "Long Absent". */
export const statusWords = (none: string) => (pupil: ClassPupil) =>
  String(pupil.status || none)
    .replace(/_+/g, ' ')
    .replace(/(^| )\w/g, (letter) => letter.toUpperCase());

/** The pupils of the opened class and section, and where they stand. Made in a page's field. */
export class PupilList {
  private readonly apiService = inject(ApiService);
  private readonly files = inject(AssessmentFilesService);
  private readonly route = inject(ActivatedRoute);
  private readonly nav = inject(NavController);
  private readonly classes = inject(OpenClassService);
  private readonly opened;

  readonly chosen;
  /** While it isn't known what the server has recorded of the class: asks again. */
  readonly askAgain = computed(() => this.classes.unread()[this.plan.record]);
  /** Undefined while it is being read. */
  readonly window = signal<AssessmentWindow | null | undefined>(undefined);
  readonly sections = signal<string[]>([]);
  /** Without one, the whole class is listed. */
  readonly section = signal<string | undefined>(undefined);
  /** Undefined until somebody searches. */
  readonly search = signal<string | undefined>(undefined);
  private readonly isOpen = signal(false);

  readonly title = computed(() => {
    const chosen = this.chosen();
    return chosen ? this.plan.title(chosen, this.window()?.term_name ?? '') : '';
  });

  readonly listed = computed(() => studentOrder(this.pupilsOf(this.section())));
  readonly assessed = computed(() => this.count((pupil) => pupil.status_of_assessed === 'Assessed'));
  readonly recorded = computed(() => [
    { label: 'Total students', count: this.listed().length },
    { label: 'Fully recorded', count: this.count(({ status }) => status === 'recorded') },
    { label: 'Partially recorded', count: this.count(({ status }) => status === 'partial') },
    { label: 'Not yet recorded', count: this.count(({ status }) => !status) },
  ]);

  readonly shown = computed(() => {
    const text = this.search()?.trim().toLowerCase();
    if (text === undefined || (!text && this.plan.searchesClass)) return this.listed();
    const found = (pupil: ClassPupil) => `${pupil.name ?? ''}${pupil.user_id}`.toLowerCase().includes(text);
    return this.plan.searchesClass
      ? studentOrder(this.pupilsOf('')).filter(found)
      : this.pupilsOf(this.section()).filter(found); // as the school lists them
  });
  readonly drawn = inSteps(this.shown, this.search);
  readonly canRecord = computed(
    () => this.isOpen() && !!this.shown().length && !(this.plan.all && this.shown().every((pupil) => pupil.isAssessed)),
  );

  constructor(readonly plan: PupilListPlan) {
    this.opened = new OpenedClass<OpenClass>(plan.record);
    this.chosen = this.opened.value;
  }

  /** Reads everything anew, whenever the page is entered. */
  async enter() {
    const { start_date, end_date, selectedSec } = this.route.snapshot.params;
    this.search.set(undefined);
    const [settings, chosen] = await Promise.all([this.files.classroom(), this.opened.read()]);
    this.sections.set(sectionsTaught(settings, chosen?.classdata));
    // The address keeps the section that the page was opened with, also when another one was chosen since.
    this.section.update((before) => before || (selectedSec ?? this.sections()[0] ?? '').replace(/^undefined$/, ''));
    this.window.set((chosen && (await this.findWindow(chosen))) ?? null);
    // Marks of everybody can be entered also when the way here told no dates.
    const noDates = [start_date, end_date].some((date) => !date || date === 'undefined');
    this.isOpen.set(noDates ? !!this.plan.all : isOpen({ start_date, end_date }));
  }

  chooseSection(section: string) {
    this.section.set(section);
    this.search.update((text) => text || undefined);
  }

  readonly statusOf = (pupil: ClassPupil) => this.plan.statusOf(pupil);
  readonly markOf = (pupil: ClassPupil): string => (isDone(pupil) ? (pupil.color_class ?? '') : 'red');
  readonly canEdit = (pupil: ClassPupil) => (this.plan.canEdit ?? wasSkipped)(pupil);

  /** The button: the next pupil to be recorded, or the page for all. */
  readonly findStudentToBeAssessed = async () => {
    const next = nextPupil(this.shown());
    if (next || !this.plan.end) return this.editpage(next);
    this.apiService.displayToast(this.plan.end.text);
    return this.nav.navigateBack(this.plan.end.path);
  };

  readonly editpage = (pupil?: ClassPupil) => {
    const { start_date, end_date } = this.route.snapshot.params;
    const { page, all, needsQuestionSet } = this.plan;
    const SelectedClass = this.chosen()?.classdata;
    const queryParams = { start_date, end_date, SelectedClass, selectedSec: this.section() };
    if (all || !pupil) return this.nav.navigateForward([page], { queryParams });
    const more = {
      asses_id: pupil.assess_id,
      question_set: needsQuestionSet ? this.window()?.question_set : undefined,
    };
    // The pages find their pupil by this `id`, which takes the place of the one in the path.
    return this.nav.navigateForward([page, pupil.user_id, { id: pupil.id }], {
      queryParams: { ...queryParams, ...more },
    });
  };

  private async findWindow(chosen: OpenClass) {
    const { window } = this.plan;
    if (typeof window === 'function') return window(chosen);
    const { assess_id } = this.route.snapshot.params;
    return findWindow((await this.apiService.formativeWindows()) ?? [], { assessment_type: window, id: assess_id });
  }

  private pupilsOf(selectedSec: Code): ClassPupil[] {
    const [chosen, window] = [this.chosen(), this.window()];
    if (!chosen || !window || (this.plan.needsQuestionSet && !window.question_set)) return [];
    const about = { assess_id: window.id, SelectedClass: chosen.classdata, selectedSec };
    return chosen.studentlist.filter((pupil) => inClass(pupil, about));
  }

  private count = (test: (pupil: ClassPupil) => boolean) => this.listed().filter(test).length;
}
