import { AbstractControl, FormControl, FormGroup, ValidatorFn, Validators } from '@angular/forms';
import type { Grievance } from '../../core/api/staff';
import { dayText, today } from '../../core/ui/day';
import type { DocumentSlot } from './grievance-records';

/** Of the type: an application that was made before. */
export const EXISTING = '2';
/** Of the issue: what no other names. */
export const OTHER = '99';

const MOBILE = /^[6-9][0-9]{9}$/;
const FILE_NUMBER = /^[a-zA-Z0-9/-]*$/;

/** What the staff member fills in. The issue and the date of a listed grievance may stay as they are. */
export function grievanceForm(row: Partial<Grievance> = {}) {
  const text = (field: keyof Grievance, ...rules: ValidatorFn[]) =>
    new FormControl(String(row[field] ?? ''), { nonNullable: true, validators: rules });
  const file = (field: DocumentSlot, ...rules: ValidatorFn[]) =>
    new FormControl<string | null>(row[field] ?? null, rules);
  const form = new FormGroup({
    MblNo: text('MblNo', Validators.required, Validators.pattern(MOBILE)),
    GrievanceCategory: text('GrievanceCategory', Validators.required),
    Issue: text('Issue'),
    OtherIssue: text('OtherIssue'),
    GrievanceType: text('GrievanceType', Validators.required),
    FileNumber: text('FileNumber', Validators.pattern(FILE_NUMBER)),
    GrievanceDate: new FormControl(dayText(row.GrievanceDate, 'yyyy-MM-dd'), { nonNullable: true }),
    GrievanceDoc1: file('GrievanceDoc1', Validators.required),
    GrievanceDoc2: file('GrievanceDoc2'),
    GrievanceDoc3: file('GrievanceDoc3'),
    GrievanceDoc4: file('GrievanceDoc4'),
    GrievanceDoc5: file('GrievanceDoc5'),
    Remarks: text('Remarks', Validators.required),
  });
  openFields(form);
  return form;
}

export type GrievanceForm = ReturnType<typeof grievanceForm>;

/** The issues follow from the category. */
export function categoryChosen({ controls }: GrievanceForm) {
  controls.Issue.reset('');
  require(controls.Issue, ['1', '2'].includes(controls.GrievanceCategory.value));
  issueChosen({ controls });
}

export function issueChosen({ controls }: Pick<GrievanceForm, 'controls'>) {
  const isOther = controls.Issue.value === OTHER;
  if (!isOther) controls.OtherIssue.reset('');
  require(controls.OtherIssue, isOther);
}

/** A new application is dated today; of an earlier one the date is asked. */
export function typeChosen({ controls }: GrievanceForm) {
  const isNew = controls.GrievanceType.value !== EXISTING;
  controls.GrievanceDate.reset(isNew ? today() : '');
  if (isNew) controls.FileNumber.reset('');
  openFields({ controls });
  require(controls.GrievanceDate, true);
}

/** Only an earlier application has a file number and a date to be filled in. */
function openFields({ controls }: Pick<GrievanceForm, 'controls'>) {
  for (const control of [controls.GrievanceDate, controls.FileNumber]) {
    if (controls.GrievanceType.value === EXISTING) control.enable();
    else control.disable();
  }
}

function require(control: AbstractControl, required: boolean) {
  control.setValidators(required ? Validators.required : null);
  control.updateValueAndValidity();
}
