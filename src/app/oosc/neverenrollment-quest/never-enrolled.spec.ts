import { neverEnrolledReasons } from '../../../../sandbox/oosc/reason-trees';
import { shownIn, waysThrough } from '../../../testing/survey-walk';
import { Question } from '../../core/questions/question';
import { AnswerForm } from '../../core/questions/answer-form';
import { BASIC_INFORMATION, NEVER_ENROLLED_DATA, PRESENT_STATUS } from './child-questions';
import { academicYear, ageOn, answersOf, CHILD, recordOf } from './child-record';
import { FIRST_RULES, REASON_RULES, WILLING_RULES } from './child-rules';
import { wayThrough } from './never-enrolled-tree';

const questions = [...BASIC_INFORMATION, ...NEVER_ENROLLED_DATA, ...PRESENT_STATUS];

function open(saved = {}): AnswerForm {
  const form = new AnswerForm(CHILD, (answers) => ({ ...wayThrough(neverEnrolledReasons, answers), age: 9 }));
  form.put(saved);
  form.apply([...FIRST_RULES, ...REASON_RULES, ...WILLING_RULES]);
  return form;
}

const typed: Record<string, string> = {
  aadhar_no: '123456789012',
  phone_no: '9100000001',
  mobileno_parent: '9100000002',
  alternative_mobile_no: '9100000003',
  diff_nid: 'QZABCDE12345/2023',
  diff_uid: 'QZ1234567890123456',
  dob: '2016-01-02',
};

function answersTo({ kind, control, options }: Question, form: AnswerForm): readonly unknown[] {
  if (kind === 'known') return [];
  if (control === 'migrate_state') return [124, 127].map((value) => ({ label: 'A state', value }));
  if (typeof options === 'string') return [{ label: 'A place', value: 5 }];
  const offered = typeof options === 'function' ? options(form.answers()) : options;
  if (offered) return kind === 'picker' ? offered : offered.map(({ value }) => value);
  return [typed[control] ?? 'Some words'];
}

const branches = ['DrpOutRsn', 'DrpOutSubRsn', 'DrpOutRsnTyp', 'DrpOutRsnsubTyp', 'migrate_state'];

describe('The survey of a child who never went to school', () => {
  it.each(['da_yn', 'sch_willing_yn'])('can be sent for every reason, and opens again as it was (%s)', (answer) => {
    const reasons = new Set();
    for (const form of waysThrough({ open, questions, answersTo, branches: [...branches, answer] })) {
      const way = NEVER_ENROLLED_DATA.map(({ control }) => form.answers()[control].label).join();
      expect([way, CHILD.filter((name) => form.controls[name].invalid)]).toEqual([way, []]);
      const record = recordOf(form.answers(), { id: 7 });
      reasons.add(record['dropout_reason']);

      const again = open(answersOf(record, neverEnrolledReasons));
      expect(again.valid).toBe(true);
      expect(recordOf(again.answers(), { id: 7 })).toEqual(record);
      expect(shownIn(again, questions)).toEqual(shownIn(form, questions));
    }
    expect([...reasons]).toEqual([1, 2, 10, 11, 12, 13, 14, 15, 20, 21, 22, 80, 81]);
  });

  it('knows the academic year and the age', () => {
    expect(academicYear(new Date(2025, 4, 31))).toBe('2024-2025');
    expect(academicYear(new Date(2025, 5, 1))).toBe('2025-2026');
    expect(ageOn(new Date(2025, 2, 15), '2015-03-15')).toBe(10);
    expect(ageOn(new Date(2025, 2, 13), '2015-03-15')).toBe(9);
  });
});
