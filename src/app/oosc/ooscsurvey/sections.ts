import { OoscSchool, OoscStudentRow } from '../../core/api/oosc';
import { sameCode } from '../../core/http/envelope';

/** Which rows stand under a heading. */
export interface SectionRule<T> {
  heading: string;
  has(row: T): boolean;
}

/** Schools by who runs them: the first heading has those of type 1. */
export const SCHOOL_SECTIONS: readonly SectionRule<OoscSchool>[] = [
  'Government Schools',
  'Fully Aided Schools',
  'Un-aided Schools',
  'Partially Aided Schools',
  'Central Govt Schools',
].map((heading, index) => ({ heading, has: (school) => sameCode(school.school_type_id, index + 1) }));

/** Pupils by what their reason makes of them. */
export const PUPIL_SECTIONS: readonly SectionRule<OoscStudentRow>[] = [
  'To be admitted',
  'To be verified',
  'Non-Target',
  'To be surveyed',
].map((heading) => ({ heading, has: (pupil) => pupil.reason_type === heading }));

export const ACADEMIC_YEARS = [
  { label: '2024-2025', value: '2024-25' },
  { label: '2025-2026', value: '2025-26' },
];
export const DEFAULT_YEAR = '2025-26';

type SurveyState = Pick<OoscStudentRow, 'reason_type' | 'Status' | 'Reason' | 'subReason'>;

/** What the button of a pupil's card does. */
export function surveyOf(pupil: SurveyState): 'Add' | 'Edit' | undefined {
  const status = String(pupil.Status ?? '');
  if (status === '1') return 'Edit';
  if (['To be admitted', 'To be surveyed'].includes(pupil.reason_type ?? '')) return 'Add';
  if (status === '2') return 'Edit';
  return ['', '0'].includes(status) ? 'Add' : undefined;
}

/** How far the survey of a pupil is. */
export function stateOf(pupil: SurveyState): string {
  if (pupil.reason_type !== 'To be surveyed') return pupil.reason_type ?? '';
  if (!sameCode(pupil.Status, 1)) return 'To be surveyed';
  const isStudying = sameCode(pupil.Reason, 10) || [90, 91].some((code) => sameCode(pupil.subReason, code));
  return isStudying ? 'To be validated' : 'To be admitted';
}
