import { MONTHS as MONTH_NAMES } from '../../core/ui/day';
import { counted, Options } from '../../core/questions/question';

export const MIGRATION_TYPES = counted('Seasonal Migration', 'Permanent Migration ');

export const MIGRATION_PURPOSES = counted(
  'Work',
  'Natural calamity',
  "Child's education",
  'Discrimination',
  'Death of parent/guardian',
  'Marriage',
  'Debt or financial crisis',
);

export const MIGRATED_FROM: Options = [
  { label: 'Migrated from other country ', value: '4' },
  { label: 'Migrated from other state ', value: '1' },
  { label: 'Migrated from other districts ', value: '2' },
  { label: 'Migrated from other block', value: '3' },
];

export const MIGRATED_TO: Options = [
  { label: 'Migrated to other districts ', value: '2' },
  { label: 'Migrated to other block', value: '3' },
];

export const PERIODS = counted('From', 'To');

export const YEARS: Options = [
  { label: '2023', value: '2023' },
  { label: '2024', value: '2024' },
];

export const MONTHS = counted(...MONTH_NAMES);
