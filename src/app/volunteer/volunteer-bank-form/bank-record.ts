import { AbstractControl, FormControl, FormGroup, Validators } from '@angular/forms';
import { VolunteerBankDetails, VolunteerBankIssue } from '../../core/api/volunteer';
import { Code, sameCode } from '../../core/http/envelope';
import { dayText } from '../../core/ui/day';

export const IFSC = /^[A-Z]{4}0[A-Z0-9]{6}$/;
const ACCOUNT = /^[0-9]{6,18}$/;
const MONTHS = /^([0-9]|1[012])$/;

const LEFT = 2;
export const WORK_STATUSES = [
  { value: '1', label: 'Working' },
  { value: '2', label: 'Discontinue' },
];

const ZERO_DATE = /^(0000-00-00|00-00-0000)/;

const requiredOfLeft = (date: AbstractControl) =>
  hasLeft(date.parent?.get('Center_Working_Status')?.value) ? Validators.required(date) : null;

export const hasLeft = (status: Code) => sameCode(status, LEFT);
const isVerified = ({ Coord_verify_status }: Partial<VolunteerBankIssue>) => sameCode(Coord_verify_status, 2);

/** Begins with the verified account, else with the one on record; the passbook is always the one on record. */
export function bankForm(record: Partial<VolunteerBankIssue>) {
  const known = (verified: Code, initial: Code) => (record.NewAccNo ? verified : initial) ?? '';
  const control = (value: Code, ...rules: ((control: AbstractControl) => object | null)[]) =>
    new FormControl(value, rules);
  const { required } = Validators;
  const form = new FormGroup({
    VolunteerID: control(record.VolunteerID, required),
    VolunteerName: control(record.VolunteerName, required),
    Center_Working_Status: control(record.Center_Working_Status ?? '', required),
    NewAccNo: control(known(record.NewAccNo, record.Initial_Acc_No), required, Validators.pattern(ACCOUNT)),
    New_IFSC: control(known(record.New_IFSC, record.Initial_IFSC), required, Validators.pattern(IFSC)),
    New_Bank: control(known(record.New_Bank, record.Initial_Bank), required),
    NewBranch: control(known(record.NewBranch, record.Initial_Branch), required),
    New_Verified: control(known(record.New_Verified, record.Initial_Verified)),
    Pending_Mths: control(record.Pending_Mths ?? '', required, Validators.pattern(MONTHS)),
    LastWorkingDate: control(record.LastWorkingDate ?? '', requiredOfLeft),
    Coord_Remarks: control(record.Coord_Remarks ?? '', required),
    NewPassbookImg: control(record.Initial_PassbookImg ?? ''),
    Coord_verify_status: control(record.Coord_verify_status),
  });
  form.controls.LastWorkingDate.updateValueAndValidity(); // by now it knows the status
  return form;
}

export type BankValues = ReturnType<ReturnType<typeof bankForm>['getRawValue']>;

function lastDay({ Center_Working_Status, LastWorkingDate }: BankValues): string {
  if (!hasLeft(Center_Working_Status)) return '00-00-0000';
  return ZERO_DATE.test(String(LastWorkingDate)) ? '0000-00-00' : dayText(LastWorkingDate, 'yyyy-MM-dd');
}

/** What a volunteer's record says once the details have arrived. */
export const verifiedWith = (
  record: Partial<VolunteerBankIssue>,
  { WrkStatus, NewPassbookImg = record.Initial_PassbookImg, ...details }: VolunteerBankDetails,
): Partial<VolunteerBankIssue> => ({
  ...record,
  ...details,
  NewPassbookImg,
  Initial_PassbookImg: NewPassbookImg,
  Center_Working_Status: WrkStatus,
});

/** What is verified of a record, if it is. */
export const verifiedIn = (record: Partial<VolunteerBankIssue> = {}) =>
  isVerified(record) && [
    ...[record.NewAccNo, record.New_IFSC, record.Pending_Mths, record.Coord_Remarks, record.Center_Working_Status],
    hasLeft(record.Center_Working_Status) && dayText(record.LastWorkingDate),
    record.NewPassbookImg || record.Initial_PassbookImg,
  ];

export const bankDetails = (values: BankValues): VolunteerBankDetails => ({
  VolunteerID: values.VolunteerID,
  Coord_Remarks: values.Coord_Remarks,
  Pending_Mths: values.Pending_Mths,
  New_Bank: values.New_Bank,
  NewBranch: values.NewBranch,
  NewAccNo: values.NewAccNo,
  Coord_verify_status: 2,
  New_IFSC: values.New_IFSC,
  WrkStatus: values.Center_Working_Status,
  NewPassbookImg: values.NewPassbookImg || undefined,
  LastWorkingDate: lastDay(values),
});
