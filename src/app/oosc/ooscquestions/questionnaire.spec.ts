import { shownIn, waysThrough } from '../../../testing/survey-walk';
import { codeOf } from '../../core/questions/answers';
import { Question } from '../../core/questions/question';
import { AnswerForm } from '../../core/questions/answer-form';
import { dropOutReasons, NEVER_ENROLLED_REASONS } from './lists';
import { openForm, showSaved } from './questionnaire';
import { BASIC_DATA, LAST_ITEMS, PRESENT_STATUS, REASON_DATA } from './questions';
import { academicYear, Child, KEYS, recordOf } from './record';
import { emptiedBy } from './rules';

const QUESTIONS = [...REASON_DATA, ...PRESENT_STATUS, ...LAST_ITEMS];
const ROW = { student_name: 'Devi', stud_id: 5, class_studying_id: 11, cwsn_student: 1, differently_abled: 6 };
const childOf = (mode: string): Child => ({ mode, row: mode === '2' ? {} : ROW, school: '4101' });

/** Answers that have the form which their question asks for. */
const TYPED: Record<string, string> = {
  RollNum: '12A',
  RatnCrdNum: '123456789012',
  AadharNo: '123456789012',
  UlorNo: '3300000001',
  AdmsnNo: '3300000001',
  UrSchlContact: '9000000001',
  NidNO: 'QZABCDE12345/2023',
  UidNo: 'QZ1234567890123456',
  PhoneNo: '9000000001',
  MobilenoParent: '9000000002',
  AlternativeMobileno: '9000000003',
};
const FOUND = { dupStudName: 'A', dupFatherName: 'B', dupMotherName: 'C', dupAadhar: '1', dupDOB: '2010-01-01' };

function answersTo({ control, kind, options }: Question, form: AnswerForm): readonly unknown[] {
  if (kind === 'known') {
    if (control in FOUND) form.put(FOUND);
    return [];
  }
  if (options === 'reasons') return dropOutReasons(11);
  if (typeof options === 'string') return [{ label: 'A place', value: 5, udise: '90010200301' }];
  if (typeof options === 'function') return [];
  if (options) return kind === 'picker' ? options : options.map(({ value }) => value);
  return [TYPED[control] ?? (kind === 'date' ? '2015-03-04' : 'Some text')];
}

const branches = ['DrpOutRsn', 'MigrntYN', 'DAyn', 'DirctSpcl', 'SpclTrngTyp'];

describe('The older questionnaire', () => {
  it.each(['1', '2', '4', '5'])('can be sent in mode %s for every reason, and opens again as it was', (mode) => {
    const child = childOf(mode);
    const questions = mode === '2' ? [...BASIC_DATA, ...QUESTIONS] : QUESTIONS;
    const reasons = new Set<unknown>();
    const open = () => {
      const opened = openForm(child, 1002, 1);
      showSaved(opened, undefined);
      return opened.form;
    };
    for (const form of waysThrough({ open, questions, answersTo, branches })) {
      const reason = form.answers()['DrpOutRsn'].label;
      reasons.add(reason);
      const wrong = KEYS.filter((name) => form.controls[name].invalid);
      expect([reason, wrong]).toEqual([reason, []]);
      const shown = shownIn(form, questions).map(({ control }) => control);

      const record = recordOf(form.answers(), {});
      const codes = Object.entries(record).map(([key, value]) => [key, codeOf(value)]);
      const { MigratCountry, MigratState, MigratDist, MigratBlock, MigratInsti, SplSchl, DistrictId } = record;
      const { block, AdmitSchool } = record;
      const again = openForm(child, 1002, 1);
      showSaved(again, {
        ...Object.fromEntries(codes),
        MigratCountryName: MigratCountry.label,
        MigratStateName: MigratState.label,
        MigratDistName: MigratDist.label,
        MigratBlockName: MigratBlock.label,
        InstituteName: MigratInsti.label,
        ...{ ResdSchlID: SplSchl.value, ResdCenterLoca: SplSchl.label },
        ...{ SplSchlID: SplSchl.value, SplSchlName: SplSchl.label },
        PresentDistrictName: DistrictId.label,
        ...{ PresentBlckId: block && block.value, PresentBlckName: block && block.label },
        ...{ PresentSchoolId: AdmitSchool && AdmitSchool.value, PresentSchoolName: AdmitSchool && AdmitSchool.label },
      });
      expect(again.form.valid).toBe(true);
      const answersOf = (of: AnswerForm) => shown.map((name) => [name, codeOf(of.answers()[name])]);
      expect(answersOf(again.form)).toEqual(answersOf(form));
      // A referred child is asked only for what the record lacks.
      if (mode !== '4') expect(shownIn(again.form, questions).map(({ control }) => control)).toEqual(shown);
    }
    expect(reasons.size).toBe(mode === '2' ? NEVER_ENROLLED_REASONS.length : 67);
  });

  it('offers 65 reasons below class 10, and 67 from there on and before the first class', () => {
    expect([9, 10, '13', undefined].map((id) => dropOutReasons(id).length)).toEqual([65, 67, 67, 67]);
  });

  it('keeps the numbers of a child who never went to school: they stand above the reason', () => {
    const answers = { DrpOutRsn: { label: '', value: 30 } };
    expect(['1', '2'].map((mode) => emptiedBy({ ...answers, mode }))).toEqual([{ NidNO: '', UidNo: '' }, {}]);
  });

  it('counts school years from July', () => {
    expect([new Date(2025, 5, 30), new Date(2025, 6, 1)].map(academicYear)).toEqual(['2024-2025', '2025-2026']);
  });
});
