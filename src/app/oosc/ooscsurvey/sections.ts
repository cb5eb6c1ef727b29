import { Row, sameCode } from '../../core/http/envelope';

/** Schools by who runs them. */
export const SCHOOL_SECTIONS = [
  { type: 1, heading: 'Government Schools' },
  { type: 2, heading: 'Fully Aided Schools' },
  { type: 3, heading: 'Un-aided Schools' },
  { type: 4, heading: 'Partially Aided Schools' },
  { type: 5, heading: 'Central Govt Schools' },
];

/** Pupils by what their reason makes of them. */
export const PUPIL_SECTIONS = ['To be admitted', 'To be verified', 'Non-Target', 'To be surveyed'];

export const ACADEMIC_YEARS = [
  { label: '2024-2025', value: '2024-25' },
  { label: '2025-2026', value: '2025-26' },
];
export const DEFAULT_YEAR = '2025-26';

/** What the button of a pupil's card does. */
export function surveyOf(pupil: Row): 'Add' | 'Edit' | undefined {
  const status = String(pupil['Status'] ?? '');
  if (status === '1') return 'Edit';
  if (['To be admitted', 'To be surveyed'].includes(pupil['reason_type'])) return 'Add';
  if (status === '2') return 'Edit';
  return ['', '0'].includes(status) ? 'Add' : undefined;
}

/** How far the survey of a pupil is. */
export function stateOf(pupil: Row): string {
  if (pupil['reason_type'] !== 'To be surveyed') return pupil['reason_type'];
  if (!sameCode(pupil['Status'], 1)) return 'To be surveyed';
  const isStudying = sameCode(pupil['Reason'], 10) || [90, 91].some((code) => sameCode(pupil['subReason'], code));
  return isStudying ? 'To be validated' : 'To be admitted';
}
