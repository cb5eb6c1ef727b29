import { FormControl, FormGroup, ValidatorFn, Validators } from '@angular/forms';
import type { BusPassApplication, BusPassApplicationSave } from '../../core/api/schemes';
import { Code } from '../../core/http/envelope';

const { required, pattern } = Validators;
const ADDRESS = pattern(/^[A-Za-z0-9 _@.',/#&+():-]+$/);
const WORDS = pattern(/^[A-Za-z0-9 ]+$/);
const ADDRESS_TEXT = "Allow only Alphanumeric,Space,Dot And ',/,#,&,+,(),-,],*,.";
const WORDS_TEXT = 'Allow Only Alphanumeric And Space.';

interface ApplicationField {
  name: keyof BusPassApplication;
  label: string;
  rules?: ValidatorFn[];
  max?: number;
  message?: Record<string, string>;
  isTyped?: boolean;
}

/** Only to be read: the user can't mend them here. */
export const PUPIL: ApplicationField[] = [
  { name: 'StudName', label: 'Student Name:' },
  { name: 'Cls_Sec', label: 'Class & Sec:' },
];

const addressField = (name: ApplicationField['name'], label: string, missing: string): ApplicationField => ({
  name,
  label,
  rules: [required, ADDRESS],
  message: { required: missing, pattern: ADDRESS_TEXT },
});

export const RESIDENCE: ApplicationField[] = [
  addressField('Address', 'Door No', 'Door no is required.'),
  addressField('StreetName', 'Street Name', 'Street name is required.'),
  addressField('AreaVillage', 'City / Village', 'Area / village is required.'),
  {
    name: 'Pincode',
    label: 'Pincode',
    rules: [required, pattern(/^\d{6}$/)],
    message: { required: 'Pincode is required.', pattern: 'Allow 6 digits number only.' },
  },
];

const stopField = (name: ApplicationField['name'], label: string, missing: string): ApplicationField => ({
  name,
  label: `${label} (Nearest bus stop)`,
  rules: [required, WORDS],
  max: 100,
  message: { required: missing, pattern: WORDS_TEXT },
  isTyped: true,
});

export const JOURNEY: ApplicationField[] = [
  stopField('FromResidBusStop', 'Journey- From Residence', 'Journey- from residence is required.'),
  stopField('ToSchoolBusStop', 'Journey- To School', 'Journey- To School is required.'),
];

/** What the school tells of the pupil. */
export const typedIn = ({ FromResidBusStop, ToSchoolBusStop, StudNewPhoto }: Partial<BusPassApplication>) => ({
  FromResidBusStop,
  ToSchoolBusStop,
  StudNewPhoto,
});

/** Sent back as the server gave them. */
const KEPT = ['IndxId', 'City', 'RoutNo', 'CheckRout', 'StudPhoto'] as const;

export type ApplicationForm = FormGroup<{ [Field in keyof BusPassApplication]: FormControl }>;

/** The pupil's record as a form. Who has no photo at the school needs one here. */
export function applicationForm(record: Partial<BusPassApplication>): ApplicationForm {
  const control = (name: ApplicationField['name'], rules: ApplicationField['rules'] = []) => [
    name,
    new FormControl(record[name] === undefined ? '' : record[name], rules),
  ];
  const form: ApplicationForm = new FormGroup(
    Object.fromEntries([
      ...[...PUPIL, ...RESIDENCE, ...JOURNEY].map(({ name, rules }) => control(name, rules)),
      ...KEPT.map((name) => control(name)),
      control('StudNewPhoto', record.StudPhoto ? [] : [required]),
    ]),
  );
  if (!form.value.CheckRout) form.patchValue({ CheckRout: '1' });
  return form;
}

/** The server takes the route numbers from the last to the first. */
const routes = (numbers: Code) =>
  String(numbers ?? '')
    .split(',')
    .filter((number) => number)
    .reverse()
    .join(',');

export const applicationRecord = (form: BusPassApplication, school: Code, pupil: Code): BusPassApplicationSave => ({
  IndxId: form.IndxId,
  SchlId: school,
  StudId: pupil,
  Address: form.Address,
  StreetName: form.StreetName,
  AreaVillage: form.AreaVillage,
  City: form.City,
  Pincode: form.Pincode,
  FromResidBusStop: form.FromResidBusStop,
  ToSchoolBusStop: form.ToSchoolBusStop,
  ApplicantImage: form.StudNewPhoto,
  CheckRout: form.CheckRout,
  Active: 1,
  RoutNo: routes(form.RoutNo),
});
