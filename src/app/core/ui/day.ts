import { formatDate } from '@angular/common';
import { Code } from '../http/envelope';

/** Of servers: with or without a time, as "Thu, 05 Mar 2026 00:00:00 GMT", or in milliseconds. */
const DATES = [/^\d{4}[-/]\d\d[-/]\d\d/, /^\w{3}, \d\d \w{3} \d{4} /, /^\d{13}$/];
const DAY_FIRST = /^(\d\d)[-/](0\d|1[0-2])[-/](\d{4})/;

/** A server's date, in whatever form it comes, as "05-03-2026". Nothing for none; any other text stays as it is. */
export function dayText(date: Code, format = 'dd-MM-yyyy'): string {
  const text = String(date ?? '').replace(DAY_FIRST, '$3-$2-$1');
  if (text.startsWith('0000')) return '';
  return DATES.some((form) => form.test(text)) ? formatDate(text, format, 'en') : text;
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
