import { sameCode } from '../../core/http/envelope';
import { today } from '../../core/ui/day';
import { all, any, Answers, Condition, holds, not } from '../../core/questions/answers';
import { COMMUNITIES, DISABILITIES, RELIGIONS } from '../questions/lists';
import { Options, Question, YES_NO, yearsAgo } from '../../core/questions/question';
import { ULOR_NUMBER } from '../questions/checks';
import { SURVEY_PHOTO } from '../survey-photo';
import { FORMAL_SCHOOLS, GENDERS, NEVER_ENROLLED_REASONS, RATION_CARD_CATEGORIES, TRAINING_TYPES } from './lists';
import {
  DISABILITY_RULES,
  emptiedBy,
  INSTITUTE_RULES,
  LISTED_REASON_RULES,
  MIGRATED,
  MIGRATION_RULES,
  NEVER_ENROLLED,
  NEVER_ENROLLED_REASON_RULES,
  REASON,
  reasonIs,
  RATION_CARD,
  REASON_EMPTIES,
  TRAINING_RULES,
} from './rules';

const NID_HINT = '(Eg: QZABCDE12345/2023)';
const UDID_HINT = '(Eg: QZ1234567890123456)';
const ANSWER = 'Please Enter Your Answer';

const LISTED = not(NEVER_ENROLLED);
/** A number or text that depends on whether the child is listed. */
const either = (neverEnrolled: string, listed: string) => (answers: Answers) =>
  NEVER_ENROLLED(answers) ? neverEnrolled : listed;

const text = { kind: 'line' } as const;
const typed = { kind: 'line', placeholder: ANSWER, soon: 'pattern' } as const;
const number = { kind: 'digits', placeholder: ANSWER, soon: 'pattern' } as const;
const picker = { kind: 'picker', star: true } as const;
const select = { kind: 'select' } as const;

const country = { ...picker, control: 'MigratCountry', no: '(i).', label: 'Country', options: 'countries' } as const;
const state = {
  ...picker,
  control: 'MigratState',
  no: '(i).',
  label: 'State',
  options: 'states',
  empties: ['MigrntAddrs'],
} as const;
const district = { ...picker, control: 'MigratDist', no: '(i).', label: 'District', options: 'districts' } as const;
const block = {
  ...picker,
  control: 'MigratBlock',
  no: '(ii).',
  label: 'Block',
  options: 'blocks',
  of: 'MigratDist',
} as const;

const nid = { ...text, control: 'NidNO', label: 'National Identity (NID) No', note: NID_HINT, most: 20 } as const;
const udid = {
  ...text,
  control: 'UidNo',
  label: 'Unique Disability Identity(UDID) No',
  note: UDID_HINT,
  placeholder: 'Please Enter Unique Disability Identity(UDID) No',
  most: 20,
} as const;

/** Of a child who never went to school. */
export const BASIC_DATA: readonly Question[] = [
  { ...typed, control: 'StudentName', no: '1.', label: 'Student name', star: true },
  {
    kind: 'lines',
    control: 'Address',
    no: '2.',
    label: 'Address of the child',
    star: true,
    placeholder: 'Please Enter Address',
    most: 200,
  },
  {
    ...typed,
    control: 'Corporation',
    no: '3.',
    label: 'Name of the Panchayat / Municipality / Town Panchayat / Corporation',
  },
  { ...number, control: 'AadharNo', no: '4.', label: 'Aadhaar Number of the child', most: 12 },
  { ...select, control: 'Gender', no: '5.', label: 'Gender', star: true, options: GENDERS },
  {
    kind: 'date',
    control: 'Dob',
    no: '6.',
    label: 'Date of Birth',
    max: () => today(),
    from: () => yearsAgo(10),
  },
  { ...select, control: 'CommunityId', no: '7.', label: 'Community', options: COMMUNITIES },
  { ...select, control: 'ReligionId', no: '8.', label: 'Religion', options: RELIGIONS },
  { ...typed, control: 'FatherName', no: '9.', label: 'Father Name' },
  { ...typed, control: 'MotherName', no: '10.', label: 'Mother Name' },
  { ...typed, control: 'GuardianName', no: '11.', label: 'Guardian Name' },
  { ...number, control: 'PhoneNo', no: '12.', label: 'Residence Contact / Neighbour contact number', most: 10 },
  {
    ...number,
    control: 'MobilenoParent',
    no: '13.',
    label: 'Mobile number of parent / guardian',
    star: true,
    most: 10,
  },
  {
    ...number,
    control: 'AlternativeMobileno',
    no: '14.',
    label: 'Alternative Mobile No',
    note: '(optional)',
    placeholder: 'Please Enter Alternative Mobile No',
    most: 10,
    clash: (answers) => (hasOneNumberTwice(answers) ? 'Mobile No Same With Parent / Guardian Mobile No' : ''),
  },
  {
    kind: 'radio',
    control: 'DAyn',
    no: '15.',
    label: 'Whether the child is differently abled?',
    star: true,
    options: YES_NO,
    empties: ['DATyp'],
    rules: DISABILITY_RULES,
  },
  {
    ...picker,
    control: 'DATyp',
    no: '(i).',
    label: 'If yes, please choose the category',
    shows: holds('DAyn', 1),
    options: DISABILITIES,
  },
  { ...nid, no: '(ii).', shows: holds('DAyn', 1), placeholder: 'Please Enter National Identity (NID) No' },
  { ...udid, no: '(iii).', shows: holds('DAyn', 1) },
];

/** The same number for the parents and as the alternative. */
export const hasOneNumberTwice = ({ MobilenoParent, AlternativeMobileno }: Answers) =>
  !!MobilenoParent && sameCode(MobilenoParent, AlternativeMobileno);

const cameFrom = (...places: string[]) => all(reasonIs(REASON.migrantParents), holds('MigrntYN', ...places));
const PLACES_OF_ORIGIN: Options = [
  { label: 'Migrated from other country', value: MIGRATED.otherCountry },
  { label: 'Migrated from other state', value: MIGRATED.otherState },
  { label: 'Migrated from other district', value: MIGRATED.otherDistrict },
  { label: 'Migrated from other block', value: MIGRATED.otherBlock },
];

const hasNumber: Condition = ({ UlorNo }) => ULOR_NUMBER.test(UlorNo ?? '');
const duplicate = { kind: 'known', shows: all(reasonIs(REASON.duplicateEntry), hasNumber) } as const;

const DOCUMENTS: readonly [Condition, string][] = [
  [reasonIs(REASON.expired), 'Upload Death Certificate / Authenticated letter from HM/SMC Members'],
  [reasonIs(REASON.twelfthCompleted), 'Upload MarkSheet'],
  [reasonIs(REASON.overAge, REASON.underAge), 'Upload Aadhaar, Age proof, Birth certificate'],
];

/** Why the child is not at school, and what each reason asks for. */
export const REASON_DATA: readonly Question[] = [
  {
    ...picker,
    control: 'DrpOutRsn',
    no: '1.',
    label: 'Reason for Never Enrolled',
    shows: NEVER_ENROLLED,
    options: NEVER_ENROLLED_REASONS,
    empties: REASON_EMPTIES,
    fills: emptiedBy,
    rules: NEVER_ENROLLED_REASON_RULES,
  },
  {
    ...picker,
    control: 'DrpOutRsn',
    no: '1.',
    label: 'Reason for drop-out',
    shows: ({ asksDropOut }) => asksDropOut,
    options: 'reasons',
    empties: REASON_EMPTIES,
    fills: emptiedBy,
    rules: LISTED_REASON_RULES,
  },

  {
    kind: 'digits',
    control: 'RatnCrdNum',
    no: '(i).',
    label: 'Ration Card Number',
    shows: RATION_CARD,
    placeholder: 'Please Enter Ration Card Number',
    most: 12,
    wrong: 'Invalid card Number',
  },
  {
    ...text,
    control: 'RatnCrdHldrNam',
    no: '(ii).',
    label: 'Ration Card Holder Name',
    shows: RATION_CARD,
    placeholder: 'Please Enter Ration Card Holder Name',
    most: 50,
    wrong: 'Invalid Name',
  },
  {
    ...select,
    control: 'RatnCardCat',
    no: '(iii).',
    label: 'Category',
    shows: RATION_CARD,
    options: RATION_CARD_CATEGORIES,
  },

  { ...country, shows: reasonIs(REASON.toOtherCountry) },
  { ...state, shows: reasonIs(REASON.toOtherState) },
  {
    ...district,
    shows: reasonIs(REASON.toOtherDistrict, REASON.toOtherBlock),
    empties: ['MigratBlock', 'MigrntAddrs'],
  },
  { ...block, shows: all(reasonIs(REASON.toOtherBlock), holds('MigratDist')) },
  {
    kind: 'lines',
    control: 'MigrntAddrs',
    no: (answers) => (reasonIs(REASON.toOtherBlock)(answers) ? '(iii).' : '(ii).'),
    label: 'Outgoing Address (including state, district)',
    star: true,
    shows: all(reasonIs(REASON.toOtherState, REASON.toOtherDistrict, REASON.toOtherBlock), LISTED),
    placeholder: 'Please Enter Outgoing Address',
    most: 200,
    soon: 'pattern',
  },

  {
    ...picker,
    control: 'MigratInsti',
    no: '(i).',
    label: 'Institute',
    shows: reasonIs(REASON.industrialInstitute, REASON.polytechnic),
    options: 'institutes',
    of: 'DrpOutRsn',
    empties: ['RollNum', 'Department'],
    rules: INSTITUTE_RULES,
  },
  {
    ...text,
    control: 'InstName',
    no: '(i).',
    label: 'institution Name',
    star: true,
    shows: reasonIs(REASON.industrialSchool),
    placeholder: ANSWER,
    wrong: 'Invalid Institute Name',
    soon: 'pattern',
  },
  {
    ...text,
    control: 'RollNum',
    no: '(ii).',
    label: 'Roll Number',
    shows: any(reasonIs(REASON.industrialSchool), holds('MigratInsti')),
    placeholder: 'Please Enter Roll Number',
    most: 15,
    wrong: 'Invalid Roll Number',
  },
  {
    ...text,
    control: 'Department',
    no: '(iii).',
    label: 'Department',
    shows: any(reasonIs(REASON.industrialSchool), holds('MigratInsti')),
    placeholder: 'Please Enter Department',
    most: 100,
    wrong: 'Invalid Department',
  },

  {
    kind: 'photo',
    control: 'dropOutFile',
    no: '(i).',
    label: (answers) => DOCUMENTS.find(([isFor]) => isFor(answers))?.[1] ?? '',
    star: true,
    shows: reasonIs(REASON.expired, REASON.overAge, REASON.twelfthCompleted, REASON.underAge),
    file: {
      limit: 1_000_000_000,
      tooLarge: 'File Can`t uploaded because Image size should not exceed 1GB',
      smallLetters: true,
    },
    fileText: 'Click to Upload',
    soon: 'required',
  },
  {
    kind: 'date',
    control: 'DropOutDob',
    no: '(ii).',
    label: 'Date of Birth',
    star: true,
    shows: all(reasonIs(REASON.overAge, REASON.underAge), LISTED),
    max: () => today(),
    from: () => yearsAgo(10),
  },

  {
    ...text,
    control: 'GuardName',
    no: '(iv).',
    label: 'Guardian Name',
    star: true,
    shows: reasonIs(REASON.orphan),
    placeholder: 'Please Enter Guardian Name',
    most: 50,
    wrong: 'Invalid Name',
  },
  {
    kind: 'lines',
    control: 'GardAddr',
    no: '(v).',
    label: 'Address',
    star: true,
    shows: reasonIs(REASON.orphan),
    placeholder: 'Please Enter Address',
    most: 200,
    wrong: 'Invalid Address',
  },

  {
    kind: 'radio',
    control: 'SchlDetl',
    no: '(i).',
    label: 'If the student studying same school?',
    star: true,
    shows: reasonIs(REASON.duplicateEntry),
    options: YES_NO,
  },
  {
    kind: 'digits',
    control: 'UlorNo',
    no: '(ii).',
    label: 'Actual ULOR No',
    star: true,
    shows: reasonIs(REASON.duplicateEntry),
    placeholder: 'Please Enter Actual ULOR No',
    most: 10,
    wrong: 'Invalid ULOR No',
  },
  { ...duplicate, control: 'dupStudName', no: '(iii).', label: 'StudentName' },
  { ...duplicate, control: 'dupFatherName', no: '(iv).', label: 'FatherName' },
  { ...duplicate, control: 'dupMotherName', no: '(v).', label: 'MotherName' },
  { ...duplicate, control: 'dupAadhar', no: '(vi).', label: 'Aadhaar No' },
  { ...duplicate, control: 'dupDOB', no: '(vii).', label: 'DOB' },

  {
    ...nid,
    no: '(iv).',
    shows: reasonIs(REASON.specialNeedsAtHome, REASON.specialNeedsInCentre),
    placeholder: 'Please Enter National Identity (NID)  No',
  },
  { ...udid, no: '(v).', shows: reasonIs(REASON.specialNeedsAtHome, REASON.specialNeedsInCentre) },

  {
    kind: 'radio',
    control: 'MigrntYN',
    no: '2.',
    label: 'Migration status of the student',
    star: true,
    shows: reasonIs(REASON.migrantParents),
    options: PLACES_OF_ORIGIN,
    empties: ['MigratCountry', 'MigratState', 'MigratDist', 'MigratBlock'],
    rules: MIGRATION_RULES,
  },
  { ...country, shows: cameFrom(MIGRATED.otherCountry) },
  { ...state, shows: cameFrom(MIGRATED.otherState) },
  { ...district, shows: cameFrom(MIGRATED.otherDistrict, MIGRATED.otherBlock), empties: ['MigratBlock'] },
  { ...block, shows: all(cameFrom(MIGRATED.otherBlock), holds('MigratDist')) },

  {
    ...text,
    control: 'UrSchlName',
    no: '(i).',
    label: 'School Name',
    star: true,
    shows: reasonIs(REASON.unrecognizedSchool, REASON.unrecognizedClasses),
    placeholder: 'Please Enter School Name',
    most: 150,
    wrong: 'Invalid school name',
  },
  {
    ...text,
    control: 'UrSchlAddre',
    no: '(ii).',
    label: 'School Address',
    star: true,
    shows: reasonIs(REASON.unrecognizedSchool, REASON.unrecognizedClasses),
    placeholder: 'Please Enter School Address',
    most: 200,
    wrong: 'Invalid school address',
  },
  {
    kind: 'digits',
    control: 'UrSchlContact',
    no: '(iii).',
    label: 'School Contact Number',
    star: true,
    shows: reasonIs(REASON.unrecognizedSchool, REASON.unrecognizedClasses),
    placeholder: 'Please Enter School Contact Number',
    most: 10,
  },
];

const ADMITTED = any(NEVER_ENROLLED, reasonIs(REASON.notInUlor));
const hasTrainingType: Condition = ({ SpclTrngTyp }) => !['', '0'].includes(String(SpclTrngTyp ?? ''));

/** The school or special training centre that took the child in. */
export const PRESENT_STATUS: readonly Question[] = [
  {
    ...picker,
    control: 'DistrictId',
    no: either('1.', '(i).'),
    label: 'District',
    star: LISTED,
    shows: ADMITTED,
    options: 'districts',
    empties: ['block', 'AdmitSchool', 'AdmitSchlID', 'AdmsnNo'],
  },
  {
    ...picker,
    control: 'block',
    no: either('2.', '(ii).'),
    label: 'Block',
    star: LISTED,
    shows: ADMITTED,
    options: 'blocks',
    of: 'DistrictId',
    empties: ['AdmitSchool', 'AdmitSchlID'],
  },
  {
    ...picker,
    control: 'AdmitSchool',
    no: either('3.', '(iii).'),
    label: 'Name of the school where the child is enrolled after identification',
    star: LISTED,
    shows: ADMITTED,
    options: 'schools',
    of: 'block',
    // A school without a code must not hold up the survey.
    fills: ({ AdmitSchool }) => ({ AdmitSchlID: AdmitSchool.udise || 0 }),
  },
  {
    kind: 'known',
    control: 'AdmitSchlID',
    no: either('4.', '(iv).'),
    label: 'UDISE Code of the school',
    shows: ADMITTED,
    soon: 'pattern',
  },
  { ...number, control: 'AdmsnNo', no: '5.', label: 'Ulor Number', shows: NEVER_ENROLLED, most: 10 },
  {
    ...select,
    control: 'DirctSpcl',
    no: '6.',
    label: 'Whether the child is studying in formal school through Direct Enrolment or Special Training Centre',
    shows: NEVER_ENROLLED,
    options: FORMAL_SCHOOLS,
    empties: ['SpclTrngTyp', 'SplSchl', 'SplSchlUdise'],
    rules: TRAINING_RULES,
  },
  {
    ...select,
    control: 'SpclTrngTyp',
    no: '(i).',
    label: 'Location of the Special Training Centre (NRSTC/RSTC/KGBV/ARS)',
    star: true,
    shows: all(NEVER_ENROLLED, holds('DirctSpcl', 2)),
    options: TRAINING_TYPES,
    empties: ['SplSchl', 'SplSchlUdise'],
  },
  {
    ...picker,
    control: 'SplSchl',
    no: '(ii).',
    label: 'Special Training centers',
    shows: all(holds('DirctSpcl', 2), hasTrainingType),
    options: 'trainingCentres',
    of: 'SpclTrngTyp',
    fills: ({ SplSchl }) => ({ SplSchlUdise: SplSchl.udise ?? '' }),
  },
  {
    kind: 'known',
    control: 'SplSchlUdise',
    no: '(iii).',
    label: 'UDISE Code of the school',
    star: true,
    shows: all(holds('DirctSpcl', 2), holds('SplSchl'), not(holds('SpclTrngTyp', 1))),
  },
];

/** The last items count on from the reason. */
const lastItem = (neverEnrolled: number, listed: number) => (answers: Answers) =>
  `${NEVER_ENROLLED(answers) ? neverEnrolled : reasonIs(REASON.migrantParents)(answers) ? listed + 1 : listed}.`;

export const LAST_ITEMS: readonly Question[] = [
  {
    kind: 'lines',
    control: 'Remrks',
    no: lastItem(7, 2),
    label: 'Remarks',
    placeholder: 'Please Enter Your Remarks',
    soon: 'pattern',
  },
  {
    ...SURVEY_PHOTO,
    camera: { ...SURVEY_PHOTO.camera, size: { width: 900, height: 600, quality: 100 } },
    control: 'CameraFile',
    no: lastItem(8, 3),
    label: 'Take Photo',
    note: (answers) => (reasonIs(REASON.expired)(answers) ? '' : '(Please Include Survey Photo)*'),
  },
];
