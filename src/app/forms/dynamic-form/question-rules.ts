import { AbstractControl, ValidationErrors, ValidatorFn, Validators } from '@angular/forms';
import { formatDate } from '@angular/common';
import type { FormQuestion } from '../../core/api/forms';
import { sameCode } from '../../core/http/envelope';

/** "min=3&&max=" names two rules, of which the second is not given. */
const rulesOf = (text: FormQuestion['validation']): [key: string, value: string][] =>
  (text || '')
    .split('&&')
    .filter(Boolean)
    .map((rule) => {
      const [key, value = ''] = rule.split('=');
      return [key, value];
    });

/** Rules that only count when they come first and in this order. */
function inPlace<Key extends string>(
  question: Partial<FormQuestion>,
  keys: readonly Key[],
): Record<Key, string> | undefined {
  const rules = rulesOf(question.validation);
  return keys.every((key, index) => rules[index]?.[0] === key)
    ? (Object.fromEntries(rules.slice(0, keys.length)) as Record<Key, string>)
    : undefined;
}

export const isRequired = ({ required }: FormQuestion) => sameCode(required, 1);
export const isVerified = ({ verify }: Partial<FormQuestion>) => sameCode(verify, 1);
const isEmpty = (value: unknown) => value === null || value === undefined || value === '' || String(value) === '';

/** The "Yes" or "No" that takes the place of a verified answer. */
export const isVerdict = (question: FormQuestion, value: unknown) =>
  isVerified(question) && ['1', '2'].includes(String(value));

const MEASURES: Partial<Record<string, (value: any) => number>> = {
  number: Number,
  text: (value) => String(value).length,
  mmcq: (value) => [value].flat().length,
};

const PATTERNS: Partial<Record<string, RegExp>> = { text: /^[a-zA-Z\s]*$/, number: /^[^a-zA-Z_]+$/ };
const TYPES = ['yesno', 'text', 'date', 'file', 'number', 'mcq', 'mmcq'];

export const isShownType = ({ question_type }: FormQuestion) => TYPES.includes(question_type ?? '');

export function validatorsOf(question: FormQuestion): ValidatorFn[] {
  const type = question.question_type ?? '';
  if (!isShownType(question)) return [];
  const validators = isRequired(question) ? [Validators.required] : [];
  const whenAnswered =
    (name: string, breaks: (value: any) => boolean): ValidatorFn =>
    ({ value }: AbstractControl): ValidationErrors | null =>
      !isEmpty(value) && !isVerdict(question, value) && breaks(value) ? { [name]: true } : null;
  const pattern = PATTERNS[type];
  if (pattern) validators.push(whenAnswered('pattern', (value) => !pattern.test(value)));
  const measure = MEASURES[type];
  if (!measure) return validators;
  for (const [key, limit] of rulesOf(question.validation)) {
    if (limit === '') continue;
    if (key === 'min') validators.push(whenAnswered('min', (value) => measure(value) < Number(limit)));
    if (key === 'max') validators.push(whenAnswered('max', (value) => measure(value) > Number(limit)));
  }
  return validators;
}

/** What is said of each broken rule. */
export function messagesOf(question: FormQuestion): Record<string, string> {
  const { min = '', max = '' } = Object.fromEntries(rulesOf(question.validation));
  const isLength = question.question_type === 'text' || isVerified(question);
  return {
    min: `Enter proper ${isLength ? 'minimum length' : 'min value'} ${min}`,
    max: `Enter proper ${isLength ? 'maximum length' : 'max value'} ${max}`,
    pattern: question.question_type === 'text' ? 'Only allowed alphabets' : 'Only allowed numbers',
  };
}

/** The days that the calendar offers. */
export function dateLimits(question: Partial<FormQuestion>, now = new Date()): { min?: string; max?: string } {
  const rules = inPlace(question, ['dateValid', 'date_length', 'date_value']);
  if (!rules || isVerified(question)) return {};
  const day = (offset: number) =>
    formatDate(new Date(now.getFullYear(), now.getMonth(), now.getDate() + offset), 'yyyy-MM-dd', 'en');
  const { date_value: given } = rules;
  const length = Number(rules.date_length || 0);
  const limits: Record<string, { min?: string; max?: string }> = {
    future_date: { min: given || day(1) },
    past_date: { max: given || day(-1) },
    current_future: { min: day(0) },
    current_past: { max: day(0) },
    ndate_future: { min: day(0), max: given || day(length) },
    ndate_past: { min: given || day(-length), max: day(0) },
  };
  return limits[rules.dateValid] ?? {};
}

const MB = 1024 * 1024;

/** Which files a question takes. Without a size there is no limit. */
export function fileRule(question: FormQuestion) {
  const { file_type = '', file_size = '' } = inPlace(question, ['file_type', 'file_size']) ?? {};
  return {
    limit: Number(file_size) ? Number(file_size) * MB : Infinity,
    tooLarge: `File Can\`t uploaded because File size should not exceed ${file_size}MB`,
    types: file_type ? file_type.split(',') : undefined,
    wrongType: `Upload file name without dot(.) OR Please upload only ${file_type} format`,
    smallLetters: true,
    firstDot: true,
    mild: true,
  };
}
