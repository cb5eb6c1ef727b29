import { Code, sameCode } from '../../core/http/envelope';
import { ApiService } from '../framework/api.service';
import { ClassPupil, OpenClass } from '../framework/open-class.service';
import { AssessmentWindow } from '../framework/records';

/** What the class selection hands to the pages of the summative assessment: stored under `Summativeassessmenta`. */
export interface SummativeClass<P extends ClassPupil = ClassPupil> extends OpenClass<P> {
  classdata: Code;
  subject: Code;
  /** The window's name, shown as the subject. */
  subjectkey?: string;
  /** As `termKey` gives it. */
  term: string;
}

/** The type of the summative windows, whichever page is opened first. */
export const summativeType = (apiService: ApiService) => apiService.getdataassessed_typesummativeid() ?? '4';

export const termKey = ({ term }: Pick<AssessmentWindow, 'term'>) => `term ${term}`;

export async function summativeWindows(apiService: ApiService): Promise<AssessmentWindow[]> {
  if (!apiService.get_Appsetting().length) await apiService.getAppsetting(); // as a rule the menu has loaded them
  return apiService.get_Appsetting().filter((row) => sameCode(row.assessment_type, summativeType(apiService)));
}

/** The window in which the opened class is assessed. */
export async function windowOf(apiService: ApiService, chosen: OpenClass): Promise<AssessmentWindow | undefined> {
  const { classdata, subject, term } = chosen as SummativeClass;
  return (await summativeWindows(apiService)).find(
    (row) => sameCode(row.class, classdata) && sameCode(row.subject, subject) && sameCode(termKey(row), term),
  );
}
