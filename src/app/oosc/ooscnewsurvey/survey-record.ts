import { OoscSurveyRecord } from '../../core/api/oosc';
import { Code, sameCode } from '../../core/http/envelope';
import { dayText } from '../../core/ui/day';
import { PickerOption } from '../../core/ui/picker-dialog.component';
import { Answers, codeOf, isSet } from '../../core/questions/answers';
import { CLASSES } from '../questions/lists';
import { Options } from '../../core/questions/question';
import { nameless } from '../../core/questions/answer-form';
import { DropoutReasonRow, reasonsIn, subReasonsOf, typesOf } from './reason-tree';
import {
  MIGRATED_FROM,
  MIGRATED_TO,
  MIGRATION_PURPOSES,
  MIGRATION_TYPES,
  MONTHS,
  PERIODS,
  YEARS,
} from './survey-lists';
import { CONTROLS } from './survey-questions';

/** Their lists are read when the question shows. */
const PLACES: readonly (keyof OoscSurveyRecord)[] = [
  'LabourDistrict',
  'LabourBlock',
  'AcademicDistrict',
  'AcademicBlock',
  'AcademicSchool',
  'MigrationState',
  'MigrationDistrict',
  'MigrationBlock',
  'ValidateState',
  'ValidateDistrict',
  'ValidateBlock',
  'OtherCountry',
];

/** The form as it was when the survey was saved. */
export function answersOf(saved: Partial<OoscSurveyRecord>, tree: readonly DropoutReasonRow[]): Answers {
  const { ReasonId, SubReasonId, TypeId } = saved;
  const option = (options: Options, code: Code): PickerOption | '' =>
    options.find(({ value }) => sameCode(value, code)) ?? '';
  const text = (value: Code) => (isSet(value) ? String(value) : '');
  const subReason = option(subReasonsOf(tree, ReasonId), SubReasonId);
  const types = typesOf(tree, SubReasonId);
  return {
    ...Object.fromEntries(CONTROLS.map((control) => [control, text(saved[control as keyof OoscSurveyRecord])])),
    ...Object.fromEntries(PLACES.map((control) => [control, nameless(saved[control])])),
    ReasonId: option(reasonsIn(tree), ReasonId),
    // Where there are no types, the record has one all the same: it stays until another sub-reason is chosen.
    SubReasonId: subReason && { ...subReason, reasontype_id: TypeId },
    TypeId: option(types, TypeId),
    // Two questions share it, and one may offer the purposes. A code that both lists have is the type's, which is asked first.
    MigrationType: option([...MIGRATION_TYPES, ...MIGRATION_PURPOSES], saved.MigrationType),
    Migrationpurpose: option(MIGRATION_PURPOSES, saved.migrat_purpose),
    MigrationSubType: option(sameCode(TypeId, 185) ? MIGRATED_FROM : MIGRATED_TO, saved.MigrationSubType),
    MigrationPeriod: option(PERIODS, saved.MigrationPeriod),
    MigrationYear: option(YEARS, saved.MigrationYear),
    MigrationMonth: option(MONTHS, saved.MigrationMonth),
    ValidateClass: option(CLASSES, saved.ValidateClass),
    ValidateDob: dayText(saved.ValidateDob, 'yyyy-MM-dd'),
  };
}

/** Whose survey it is, and what the form doesn't ask. */
type SurveyHead = Pick<
  OoscSurveyRecord,
  'Id' | 'UserId' | 'BlockId' | 'SchoolId' | 'StudentId' | 'SurveyCls' | 'Latitude' | 'Longtitude'
>;

/** The record's keys, in the order in which the server gets them. */
const KEYS = `
  Id UserId BlockId SchoolId StudentId ReasonId SubReasonId TypeId LabourDistrict LabourBlock LabourAddress AcademicDistrict
  AcademicBlock AcademicSchool ParentDiseaseOther ChildDiseaseOther MigrationType MigrationSubType MigrationState
  MigrationDistrict MigrationBlock MigrationPeriod MigrationYear MigrationMonth MigrationAddress ValidateSchoolName
  ValidateSchoolAddress ValidateSchoolMobileNumber ValidateDistrict ValidateBlock ValidateInstitute ValidateRollNo
  ValidateDepartment ValidateUlorNo admitted_udise ValidateChildAddress ValidateRegNo ValidateProof ValidateDob
  ValidateMadrassa ValidateState ValidateClass Latitude Longtitude ValidateInstituteName SurveyCls OtherCountry stud_pass_sts
  migrat_purpose`.match(/\w+/g)! as (keyof OoscSurveyRecord)[];

/** As the server takes it: of every choice its code. */
export function recordOf(answers: Answers, head: SurveyHead): OoscSurveyRecord {
  const more: Answers = {
    ...head,
    TypeId: codeOf(answers['TypeId']) || answers['SubReasonId'].reasontype_id,
    migrat_purpose: answers['Migrationpurpose'],
  };
  const codes = KEYS.map((key) => [key, codeOf(key in more ? more[key] : answers[key]) ?? '']);
  return Object.fromEntries(codes) as OoscSurveyRecord;
}

const NOT_ASKED = ['Id', 'UserId', 'BlockId', 'SchoolId', 'StudentId', 'Latitude', 'Longtitude', 'SurveyCls'];

/** What a record says of the child, to be compared. */
export const contentOf = (record: Partial<OoscSurveyRecord>) =>
  KEYS.filter((key) => !NOT_ASKED.includes(key)).map((key) => {
    const value = key === 'ValidateDob' ? dayText(record[key], 'yyyy-MM-dd') : record[key];
    return isSet(value) ? value : '';
  });
