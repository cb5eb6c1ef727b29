import { FormControl, FormGroup, ValidatorFn, Validators } from '@angular/forms';
import type { ReliefApplication, ReliefDetails } from '../../core/api/schemes';
import { Code } from '../../core/http/envelope';

/** Whom the relief is for: the pupil, or a parent who earned the family's bread. */
export type ReliefCase = 'student' | 'parent';

/** What an application consists of, in the order in which it is handed on and sent. */
export const RECORD = [
  'IdexId',
  'StudId',
  'SchlId',
  'TeacherId',
  'StudName',
  'school_name',
  'HomeAddress',
  'ParentName',
  'GuardianName',
  'StudAadhaarNo',
  'FatherAadharNo',
  'MotherAadharNo',
  'StudACno',
  'AccHolder',
  'BnkName',
  'IFSC_Code',
  'MICRCode',
  'AdmisNo',
  'ULORId',
  'FatherName',
  'MotherName',
  'Religion',
  'Caste',
  'Details',
  'ClsInput',
  'Studied',
  'DateOfBrith',
  'IncideDate',
  'Applicationdate',
  'ClsSec',
  'Dropdown',
  'Districtlist',
  'Blocklist',
  'incident',
] as const satisfies readonly (keyof ReliefApplication)[];

const RULES = {
  name: [/^[A-Za-z._ ]+$/, 'allow only alphebets,dot and Space.'],
  bank: [/^[A-Za-z._ ]+$/, 'Please Enter Bank Name'],
  faith: [/^[A-Za-z_ ]+$/, 'allow only alphebets.'],
  address: [/^[A-Za-z0-9 _@.,'/#&+()-]+$/, "Alpha numeric, dot, space,_@.,'/#&+()- only allowed."],
  aadhaar: [/^\d{12}$/, 'allow only 12 digit number.'],
  account: [/^\d{10,20}$/, 'allow Only 10 to 20 digit number.'],
  ifsc: [/^[A-Za-z. ]{4}\d{7}$/, 'Invalid IFSC code.'],
  micr: [/^([A-Za-z. ]{4}\d{7}|\d{9})$/, 'Invalid MICR code.'],
  class: [/^\d|[A-J -]$/, 'Invalid Class Name (Eg:6-A).'],
} satisfies Record<string, [RegExp, string]>;

export interface ReliefField {
  name: keyof ReliefApplication;
  label: string;
  /** Left away, it shows in both cases. */
  only?: ReliefCase;
  kind?: 'date' | 'parent' | 'district' | 'block';
  /** The school's own data, only to be read: the user can't mend it here, so it has no rules. */
  isKnown?: boolean;
  isOptional?: boolean;
  max?: number;
  rule?: keyof typeof RULES;
  /** Above it, in the parent's case. */
  heading?: string;
}

const parent = (name: keyof ReliefApplication, label: string, more: Partial<ReliefField> = {}): ReliefField => ({
  name,
  label,
  only: 'parent',
  ...more,
});
const student = (name: keyof ReliefApplication, label: string, more: Partial<ReliefField> = {}): ReliefField => ({
  name,
  label,
  only: 'student',
  ...more,
});

const FIELDS: ReliefField[] = [
  { name: 'StudName', label: 'Student Name', isKnown: true },
  { name: 'DateOfBrith', label: 'Date Of Birth', isKnown: true, kind: 'date' },
  parent('AdmisNo', 'Admission No', { isKnown: true }),
  parent('ULORId', 'ULOR ID', { isKnown: true }),
  { name: 'school_name', label: 'School Name', isKnown: true },
  parent('Dropdown', 'Which parent was died?', { kind: 'parent' }),
  parent('FatherName', 'Father Name', { max: 50, rule: 'name' }),
  parent('MotherName', 'Mother Name', { max: 50, rule: 'name' }),
  parent('Religion', 'Religion', { max: 30, rule: 'faith' }),
  parent('Caste', 'Caste', { max: 30, rule: 'faith' }),
  parent('Districtlist', 'District', { kind: 'district' }),
  parent('Blocklist', 'Block', { kind: 'block' }),
  parent('ClsInput', 'Class Studied (during which fund amount is requested)', { max: 5, rule: 'class' }),
  parent('Details', 'Parent/Guardian Details (Currently living) with Address', { max: 300, rule: 'address' }),
  parent('incident', 'Date On Which incident happened', { kind: 'date' }),
  student('ClsSec', 'Class', { max: 10 }),
  student('IncideDate', 'Date on Which incident happened', { kind: 'date' }),
  student('HomeAddress', 'Home Address', { max: 300, rule: 'address' }),
  student('ParentName', "Student's parent Name (who will get relief fund)", { max: 50, rule: 'name' }),
  student('GuardianName', "Student's guardian Name (who will get relief fund)", {
    max: 50,
    rule: 'name',
    isOptional: true,
  }),
  student('StudAadhaarNo', "Student's Aadhar Card No", { max: 12, rule: 'aadhaar' }),
  student('FatherAadharNo', "Student's Father Aadhar Card No", { max: 12, rule: 'aadhaar' }),
  student('MotherAadharNo', "Student's Mother Aadhar Card No", { max: 12, rule: 'aadhaar' }),
  student('Applicationdate', 'Application Date', { kind: 'date' }),
  { name: 'StudACno', label: 'Bank Account No', max: 20, rule: 'account', heading: 'Student Bank Details:' },
  { name: 'AccHolder', label: 'Account Holder name', max: 20, rule: 'name' },
  { name: 'BnkName', label: 'Bank Name', max: 30, rule: 'bank' },
  { name: 'IFSC_Code', label: 'IFSC code', max: 11, rule: 'ifsc' },
  { name: 'MICRCode', label: 'MICR code', max: 11, rule: 'micr' },
];

export const PARENTS = [
  { value: '1', label: 'Father' },
  { value: '2', label: 'Mother' },
  { value: '3', label: 'Both' },
];

export const fieldsOf = (kind: ReliefCase) => FIELDS.filter(({ only }) => !only || only === kind);

/** What the user tells of a case, in whatever form it comes. */
export const toldIn = (record: ReliefDetails) =>
  FIELDS.filter(({ isKnown }) => !isKnown).map(({ name }) => record[name]);

/** What is wrong with a field. */
export const messageOf = ({ rule, max }: ReliefField): Record<string, string> => ({
  required: 'Field is Required.',
  pattern: rule ? RULES[rule][1] : '',
  maxlength: `At most ${max} characters.`,
});

export const keyboardOf = ({ rule }: ReliefField) => (rule === 'aadhaar' || rule === 'account' ? 'numeric' : 'text');

function rulesOf({ isKnown, isOptional, max, rule }: ReliefField): ValidatorFn[] {
  if (isKnown) return [];
  return [
    isOptional ? [] : Validators.required,
    rule ? Validators.pattern(RULES[rule][0]) : [],
    max ? Validators.maxLength(max) : [],
  ].flat();
}

export type ReliefForm = FormGroup<{ [Field in keyof ReliefApplication]: FormControl }>;

/** Only what shows has rules. The details are what the server knows of the pupil. */
export function reliefForm(
  kind: ReliefCase,
  details: ReliefDetails,
  login: Record<'StudId' | 'SchlId' | 'TeacherId', Code>,
): ReliefForm {
  const shown = new Map<string, ReliefField>(fieldsOf(kind).map((field) => [field.name, field]));
  const controls = RECORD.map((name) => {
    const field = shown.get(name);
    return [name, new FormControl(details[name] ?? (login as ReliefDetails)[name] ?? '', field && rulesOf(field))];
  });
  return new FormGroup(Object.fromEntries(controls));
}
