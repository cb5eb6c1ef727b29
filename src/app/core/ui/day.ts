import { formatDate } from '@angular/common';
import { Code } from '../http/envelope';

/** A server's date, with or without a time, as "05-03-2026". Nothing for none; any other text stays as it is. */
export function dayText(date: Code, format = 'dd-MM-yyyy'): string {
  const text = String(date ?? '');
  if (text.startsWith('0000')) return '';
  return /^\d{4}-\d\d-\d\d/.test(text) ? formatDate(text, format, 'en') : text;
}

/** The device's own day: as servers take it, or in the form given, as the local tables keep it. */
export const today = (format: 'yyyy-MM-dd' | 'dd-MM-yyyy' | 'MM-yyyy' = 'yyyy-MM-dd') =>
  formatDate(new Date(), format, 'en');

export const MONTHS = [
  'January',
  'February',
  'March',
  'April',
  'May',
  'June',
  'July',
  'August',
  'September',
  'October',
  'November',
  'December',
];
