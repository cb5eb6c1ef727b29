import { dropoutReasons } from '../../../../sandbox/oosc/reason-trees';
import { shownIn, waysThrough } from '../../../testing/survey-walk';
import { codeOf } from '../../core/questions/answers';
import { Question } from '../../core/questions/question';
import { AnswerForm } from '../../core/questions/answer-form';
import { depthOf, DropoutReasonRow, reasonsIn, subReasonsOf, typesOf } from './reason-tree';
import { MIGRATION_PURPOSES, MIGRATION_TYPES } from './survey-lists';
import { CONTROLS, QUESTIONS } from './survey-questions';
import { answersOf, recordOf } from './survey-record';
import { FIRST_RULES, SAVE_RULES } from './survey-rules';

const tree = dropoutReasons as DropoutReasonRow[];
const HEAD = { Id: 7, UserId: 'u', BlockId: 11, SchoolId: 1, StudentId: 2, SurveyCls: 8, Latitude: '', Longtitude: '' };

function open(): AnswerForm {
  const form = new AnswerForm(CONTROLS, (answers) => depthOf(tree, answers));
  form.apply(FIRST_RULES);
  return form;
}

function answersTo({ options, control, of, except }: Question, form: AnswerForm): readonly unknown[] {
  const above = codeOf(form.answers()[of ?? '']);
  if (options === 'reasons') return reasonsIn(tree);
  if (options === 'subReasons') return subReasonsOf(tree, above);
  if (options === 'types') return typesOf(tree, above);
  if (options === 'states') {
    return [124, 130].filter((value) => value !== except).map((value) => ({ label: 'A state', value }));
  }
  if (typeof options === 'string') return [{ label: 'A place', value: 5 }];
  if (typeof options === 'function') return options(form.answers()) ?? [];
  if (options) return control === 'stud_pass_sts' ? ['1'] : options;
  if (control === 'admitted_udise') return ['90010200301'];
  return [control === 'ValidateSchoolMobileNumber' ? '9000000001' : '12'];
}

const branches = ['ReasonId', 'SubReasonId', 'TypeId', 'MigrationType', 'MigrationSubType', 'ValidateState'];

describe("Today's survey", () => {
  it('can be sent for every reason once all that shows is filled, and opens again as it was', () => {
    let ways = 0;
    for (const form of waysThrough({ open, questions: QUESTIONS, answersTo, branches })) {
      ways += 1;
      const filled = shownIn(form, QUESTIONS).map(({ control }) => [control, form.answers()[control]]);
      form.apply(SAVE_RULES);
      const wrong = CONTROLS.filter((name) => form.controls[name].invalid);
      const chosen = [form.answers()['SubReasonId'].label, form.answers()['TypeId'].label].join();
      expect([chosen, wrong]).toEqual([chosen, []]);
      expect(form.answers()).toMatchObject(Object.fromEntries(filled));

      const record = recordOf(form.answers(), HEAD);
      const again = open();
      again.put(answersOf(record, tree));
      again.apply(SAVE_RULES);
      expect(again.valid).toBe(true);
      const codesIn = (of: AnswerForm) => filled.map(([name]) => [name, String(codeOf(of.answers()[name]))]);
      expect(codesIn(again)).toEqual(codesIn(form));
      expect(recordOf(again.answers(), HEAD)).toEqual(record);
    }
    expect(ways).toBeGreaterThan(80);
  });

  it.each([184, 185, 188, 189])('names a migration by its type or, without one, by its purpose (%s)', (TypeId) => {
    for (const given of [...MIGRATION_TYPES, ...MIGRATION_PURPOSES.slice(MIGRATION_TYPES.length)]) {
      const saved = { ReasonId: 9, SubReasonId: 60, TypeId, MigrationType: given.value };
      expect(answersOf(saved, tree)['MigrationType']).toEqual(given);
    }
  });
});
