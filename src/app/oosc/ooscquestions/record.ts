import { LegacyOoscSurveyRecord, OoscStudentRow, SavedLegacySurvey } from '../../core/api/oosc';
import { Code, sameCode } from '../../core/http/envelope';
import { dayText } from '../../core/ui/day';
import { PickerOption } from '../../core/ui/picker-dialog.component';
import { Answers, codeOf, isSet } from '../../core/questions/answers';
import { listAddress, pupilsAddress } from '../list-address';
import { DISABILITIES } from '../questions/lists';
import { schoolYear } from '../school-year';

/** The record's keys, in the order in which the server gets them. */
export const KEYS = `
  flag student_name father_name mother_name student_ulor_no IndxID ACYr TeachID SchlID StudID DAyn DATyp DATypNam
  DrpOutRsn RatnCrdNum RatnCrdHldrNam RatnCardCat UrSchlName UrSchlAddre UrSchlContact dropOutFile DropOutDob OSCPrsntSts
  MigrntYN MigratCountry MigratState MigratDist MigratBlock MigratInsti InstName RollNum Department GuardName GardAddr
  SchlDetl UlorNo dupStudName dupFatherName dupMotherName dupDOB dupAadhar dupConfirm NidNO UidNo SplSchl SplSchlUdise
  MigrntAddrs MigrntIncmAddrs ChildLabrYN ChillabrRsn NeverEnrollDistrict StudentType PrsntSts AdmitSchlID AdmsnNo
  DirctSpcl SpclTrngTyp ActSts Remrks Latitude Longitude block AdmitSchool DistrictId Type StudentName Address Corporation
  Habitation AadharNo Gender Dob CommunityId ReligionId FatherName MotherName GuardianName PhoneNo MobilenoParent
  AlternativeMobileno Class MigratBlockName CameraFile Status`.match(/\w+/g)! as (keyof LegacyOoscSurveyRecord)[];

/** Of these the whole option is sent, and an empty one for none. */
const OPTIONS: readonly (keyof LegacyOoscSurveyRecord)[] = [
  'DATyp',
  'DrpOutRsn',
  'MigratCountry',
  'MigratState',
  'MigratDist',
  'MigratBlock',
  'MigratInsti',
  'DistrictId',
  'SplSchl',
];

/** Which list a child comes from: `Id` in the questionnaire's address. */
export const MODE = { school: '1', neverEnrolled: '2', referred: '4', ownSurveys: '5' };

/** For whom a questionnaire was opened. */
export interface Child {
  /** One of `MODE`, as a rule. */
  mode: string;
  /** Its row in the list that it was chosen from. */
  row: Partial<OoscStudentRow>;
  school?: string;
  block?: string;
  /** Of its saved record, when the child never went to school. */
  index?: string;
}

/** The address of the list that a child was chosen from. */
export function listAddressOf(child: Child | undefined): string {
  switch (child?.mode) {
    case MODE.school:
      return pupilsAddress(child.row, child.school, child.block);
    case MODE.neverEnrolled:
      return listAddress('never-enrolled-stu-list', { id: 0 });
    case MODE.referred:
      return listAddress('other-district-survey', { school: child.school, Id: 4 });
    case MODE.ownSurveys:
      return listAddress('survey-by-me');
    default:
      return listAddress('oosctype');
  }
}

export const isNeverEnrolled = ({ mode }: Child) => mode === MODE.neverEnrolled;
/** Found by a day check. */
export const isNew = (child: Child) => isNeverEnrolled(child) && !child.index;
export const isListed = ({ mode }: Child) => [MODE.school, MODE.referred, MODE.ownSurveys].includes(mode);
/** Of referred children the reason may be known. */
export const isAskedWhy = ({ mode }: Child) => [MODE.school, MODE.ownSurveys].includes(mode);

/** What a record holds before anything is known or answered. */
export function freshAnswers(child: Child, teacher: Code, district: Code): Answers {
  const { mode, row, school } = child;
  return {
    ...Object.fromEntries(KEYS.map((key) => [key, null])),
    student_name: row.student_name,
    father_name: row.father_name,
    mother_name: row.mother_name,
    student_ulor_no: row.new_ulor_id,
    TeachID: teacher,
    SchlID: school ?? '',
    IndxID: isNeverEnrolled(child) ? child.index : null,
    StudID: row.stud_id,
    DAyn: '',
    DATyp: '',
    DrpOutRsn: '',
    dropOutFile: '0',
    SplSchl: '',
    SplSchlUdise: '',
    DirctSpcl: '',
    ChildLabrYN: '1',
    ActSts: '1',
    NeverEnrollDistrict: district,
    Type: mode,
    Class: '',
    CameraFile: '',
    Latitude: '',
    Longitude: '',
    StudentType: isNeverEnrolled(child) ? 2 : 1,
    ...(isListed(child) && { ...disabilityOf(row), MigrntYN: '', MigratInsti: '', MigrntIncmAddrs: '' }),
    ...(!isNeverEnrolled(child) && { StudentName: '', Address: row.Address, Gender: '', MobilenoParent: '' }),
  };
}

const disabilityOf = (row: Partial<OoscStudentRow>): Answers => ({
  DAyn: row.cwsn_student,
  DATyp: row.differently_abled,
  DATypNam: row.diff_abled_reason,
});

const option = (value: Code, label: unknown): PickerOption | '' =>
  isSet(value) ? { label: String(label ?? ''), value } : '';

/** Chosen from a few, side by side: their codes are texts. */
const RADIOS = ['DAyn', 'MigrntYN', 'SchlDetl'];
/** Some servers keep 0 where nothing was typed. */
const NUMBERS: readonly (keyof SavedLegacySurvey)[] = [
  'RatnCrdNum',
  'AdmsnNo',
  'AadharNo',
  'PhoneNo',
  'AlternativeMobileno',
];

/** The saved record's answers, with the names of the places that it knows by their codes. */
export function savedAnswers(saved: SavedLegacySurvey, child: Child, reasons: readonly PickerOption[]): Answers {
  const known = Object.entries(saved).filter(([key, value]) => (KEYS as string[]).includes(key) && value !== null);
  const isPlace = sameCode(saved.SpclTrngTyp, 1);
  const centre = isPlace ? option(saved.ResdSchlID, saved.ResdCenterLoca) : option(saved.SplSchlID, saved.SplSchlName);
  return {
    ...Object.fromEntries(known.map(([key, value]) => [key, RADIOS.includes(key) ? String(value) : value])),
    DrpOutRsn: reasons.find(({ value }) => sameCode(value, saved.DrpOutRsn)) ?? '',
    MigratCountry: option(saved.MigratCountry, saved.MigratCountryName),
    MigratState: option(saved.MigratState, saved.MigratStateName),
    MigratDist: option(saved.MigratDist, saved.MigratDistName),
    MigratBlock: option(saved.MigratBlock, saved.MigratBlockName),
    MigratInsti: option(saved.MigratInsti, saved.InstituteName),
    SplSchl: isSet(saved.SplSchl) ? centre : '',
    SplSchlUdise: isPlace ? '' : saved.SplSchlUdise,
    // A school without a code must not hold up the survey.
    AdmitSchlID: String(saved.AdmitSchlID ?? '').trim() || (isSet(saved.PresentSchoolId) ? 0 : ''),
    Dob: dayText(saved.Dob, 'yyyy-MM-dd'),
    DropOutDob: dayText(saved.DropOutDob, 'yyyy-MM-dd'),
    ...Object.fromEntries(NUMBERS.map((key) => [key, isSet(saved[key]) ? saved[key] : ''])),
    ...keptAnswers(saved),
    ...(isNeverEnrolled(child)
      ? { DATyp: DISABILITIES.find(({ value }) => sameCode(value, saved.DATyp)) ?? '' }
      : { Address: child.row.Address, ...disabilityOf(child.row) }),
  };
}

/** These stay as they were saved, also where the reason doesn't ask for them. */
export const keptAnswers = (saved: SavedLegacySurvey): Answers => ({
  MigrntAddrs: saved.MigrntAddrs,
  DistrictId: option(saved.DistrictId, saved.PresentDistrictName),
  block: option(saved.PresentBlckId, saved.PresentBlckName),
  AdmitSchool: option(saved.PresentSchoolId, saved.PresentSchoolName),
  CameraFile: isSet(saved.CameraFile) ? saved.CameraFile : '',
  dropOutFile: isSet(saved.dropOutFile) ? saved.dropOutFile : '',
});

/** As the server takes it. */
export function recordOf(answers: Answers, more: Answers): LegacyOoscSurveyRecord {
  const values = KEYS.map((key) => {
    const value = key in more ? more[key] : (answers[key] ?? null);
    return [key, OPTIONS.includes(key) && !isSet(value) ? { value: '', label: '' } : value];
  });
  return Object.fromEntries(values);
}

/** What only the form knows. */
const ASKED = `
  DAyn DATyp DrpOutRsn RatnCrdNum RatnCrdHldrNam RatnCardCat UrSchlName UrSchlAddre UrSchlContact dropOutFile DropOutDob
  MigrntYN MigratCountry MigratState MigratDist MigratBlock MigratInsti InstName RollNum Department GuardName GardAddr SchlDetl
  UlorNo NidNO UidNo SplSchl SplSchlUdise MigrntAddrs AdmitSchlID AdmsnNo DirctSpcl SpclTrngTyp Remrks DistrictId StudentName
  Address Corporation AadharNo Gender Dob CommunityId ReligionId FatherName MotherName GuardianName PhoneNo MobilenoParent
  AlternativeMobileno CameraFile`.match(/\w+/g)! as (keyof LegacyOoscSurveyRecord)[];

const WHO = ['StudentName', 'MobilenoParent'] as const;

/** What a record says, to be compared: of a new child only who it is. */
export const contentOf = (record: Partial<LegacyOoscSurveyRecord> | SavedLegacySurvey, child: Child) =>
  (isNew(child) ? WHO : ASKED).map((key) => {
    const told = codeOf(record[key]);
    const value = /Dob$/.test(key) ? dayText(told, 'yyyy-MM-dd') : told;
    return isSet(value) ? value : '';
  });

export const statusOf = (child: Child): Answers =>
  child.mode === MODE.referred ? { Status: '2' } : isAskedWhy(child) ? { Status: '1' } : {};

/** School years change in July. */
export const academicYear = (now = new Date()) => schoolYear(6, now);
