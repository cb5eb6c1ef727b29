import { AssessmentWindow } from './answers';

/** How the windows of a year are chosen: by term, then month, then week. */
export const termOf = ({ term_name }: AssessmentWindow) => term_name ?? '';
/** 0 is January. */
export const monthOf = ({ start_date }: AssessmentWindow) =>
  start_date ? String(Number(start_date.split('-')[1]) - 1) : '';
export const weekOf = ({ week_of_term }: AssessmentWindow) => String(week_of_term ?? '');

/** What there is to choose from, in text order: week 10 comes before week 2. A window that doesn't say gives no choice. */
export const choices = (windows: readonly AssessmentWindow[], of: (window: AssessmentWindow) => string) =>
  [...new Set(windows.map(of))].filter(Boolean).sort();

/** "FIRST term" as "First Term". */
export const titleCase = (text: string) => text.toLowerCase().replace(/(^|\s)\S/g, (letter) => letter.toUpperCase());
