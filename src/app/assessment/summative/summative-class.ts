import { Code, sameCode } from '../../core/http/envelope';
import { AssessmentWindow } from '../framework/answers';
import { ApiService } from '../framework/api.service';
import { KnownPupils, testState } from '../framework/known-pupils.service';
import { ClassPupil, OpenClass } from '../framework/open-class.service';
import { flatList, levelList, QuestionGroup } from '../framework/questions';
import { findWindow } from '../framework/records';
import { choices, titleCase } from '../framework/window-choices';
import { markOptions, MarkPupil, MarkQuestion } from './manual-marks';

/** What the class selection hands to the pages of the summative assessment: stored under `Summativeassessmenta`. */
export interface SummativeClass<P extends ClassPupil = ClassPupil> extends OpenClass<P> {
  /** The window's id. */
  assess_id: Code;
  classdata: Code;
  subject: Code;
  /** The window's name, shown as the subject. */
  subjectkey?: string;
  /** As `termKey` gives it. */
  term: string;
  /** The sections that the teacher has, joined by commas. */
  class_sections?: string;
}

/** The type of the summative windows, whichever page is opened first. */
export const summativeType = (apiService: ApiService) => apiService.getdataassessed_typesummativeid() ?? '4';

/** As the questions know the term. */
export const termNumber = ({ term }: Pick<AssessmentWindow, 'term'>) => /\d+/.exec(String(term))?.[0];

export const termKey = ({ term }: Pick<AssessmentWindow, 'term'>) => (term ? `term ${term}` : '');

/** The terms that there are windows for, by their names. */
export const termsOf = (windows: readonly AssessmentWindow[]) =>
  choices(windows, termKey).map((value) => ({
    value,
    label: titleCase(windows.findLast((window) => termKey(window) === value)?.term_name ?? value),
  }));

/** Undefined when they can't be had. */
export async function summativeWindows(apiService: ApiService): Promise<AssessmentWindow[] | undefined> {
  const windows = await apiService.getAppsetting();
  return windows?.filter((row) => sameCode(row.assessment_type, summativeType(apiService)));
}

/** The window in which the opened class is assessed. */
export async function windowOf(apiService: ApiService, chosen: OpenClass): Promise<AssessmentWindow | undefined> {
  return findWindow((await summativeWindows(apiService)) ?? [], { id: (chosen as SummativeClass).assess_id });
}

const RANKS: Record<string, number | undefined> = { 48: 1, 95: 1, 94: 1, 96: 1, 45: 1, 46: 2, 3: 3, 7: 4, 8: 5 };

/** Languages first, then English, Mathematics, Science and Social Science. Any other subject comes before them. */
export function bySubject(windows: readonly AssessmentWindow[]): AssessmentWindow[] {
  const rank = ({ subject }: AssessmentWindow) => RANKS[String(subject)] ?? 0;
  return windows.toSorted((a, b) => rank(a) - rank(b));
}

/** So many questions of a level must be passed for the next one. The server tells it only for the baseline. */
const ENOUGH = 2;

/**
 * The school's pupils as a window finds them: those with a result have their questions, in one list. As long as there is
 * no result at all, nobody is listed.
 */
export function pupilsWithResults(
  { pupils, anyResult }: KnownPupils,
  window: AssessmentWindow,
  groups: readonly QuestionGroup[],
): MarkPupil[] {
  if (!anyResult) return pupils.map(({ pupil }) => pupil);
  // One list for each medium: it is stored once.
  const questions = new Map<string, MarkQuestion[]>();
  const questionsFor = (pupil: MarkPupil) => {
    const medium = String(pupil.medium);
    if (!questions.has(medium)) {
      const own = flatList(levelList(groups, pupil, window.class));
      questions.set(
        medium,
        own.map((question) => ({ ...question, dropDwnOpns: markOptions(question) })),
      );
    }
    return questions.get(medium);
  };
  return pupils.map(({ pupil, result }) => {
    if (!result) return { ...pupil, assess_id: window.id };
    const state = testState(result);
    const isAssessed = result.status === 'assessed';
    return {
      ...pupil,
      ...state,
      assess_id: window.id,
      isAssessed,
      isSkipped: !isAssessed && !!state.color_class,
      student_status: result.grade ?? '',
      minimum_correct: ENOUGH,
      questionset: questionsFor(pupil),
    };
  });
}
