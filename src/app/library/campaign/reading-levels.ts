/** The reading levels of the campaign; each class counts its pupils of a level in a field of its own. */
export const READING_LEVELS = [
  { value: 1, label: 'நுழை', count: 'Enter' },
  { value: 2, label: 'நட', count: 'Walk' },
  { value: 3, label: 'ஓடு', count: 'Run' },
  { value: 4, label: 'பற', count: 'Fly' },
  { value: 5, label: 'Not Applicable', count: 'NotApplicable' },
  { value: 6, label: 'Long Absent', count: 'LongAbsent' },
] as const;

export const NOT_APPLICABLE = 5;
export const LONG_ABSENT = 6;

/** Levels with books. */
export const isWithBooks = (level: number | undefined) => !!level && level < NOT_APPLICABLE;
