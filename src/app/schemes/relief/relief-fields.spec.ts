import type { ReliefApplication } from '../../core/api/schemes';
import { RECORD, reliefForm } from './relief-fields';

const login = { StudId: '5', SchlId: 4101, TeacherId: 1002 };
const known = {
  IdexId: 77,
  StudName: 'Priya K',
  school_name: 'Government School, Poonthottam',
  DateOfBrith: '2014-05-06',
  StudACno: '1234567890',
  AccHolder: 'Priya K',
  BnkName: 'Kaveri Bank',
  IFSC_Code: 'KVRB0001234',
  MICRCode: '600002001',
};
const parent = {
  ...known,
  AdmisNo: '12345',
  ULORId: '4101000001',
  Dropdown: '1',
  FatherName: 'Kumar S',
  MotherName: 'Devi K',
  Religion: 'None',
  Caste: 'None',
  Districtlist: 1,
  Blocklist: 11,
  ClsInput: '6-A',
  Details: 'Devi K, 3/1 Temple Street',
  incident: '2026-01-02',
};
const student = {
  ...known,
  ClsSec: '6-A',
  IncideDate: '2026-01-02',
  HomeAddress: '3/1 Temple Street',
  ParentName: 'Devi K',
  StudAadhaarNo: '123456789012',
  FatherAadharNo: '123456789012',
  MotherAadharNo: '123456789012',
  Applicationdate: '2026-01-05',
};

it('asks in each case only for what shows, and hands on every field in its order', () => {
  expect(reliefForm('parent', parent, login).valid).toBe(true);
  expect(reliefForm('student', student, login).valid).toBe(true);
  expect(reliefForm('student', parent, login).valid).toBe(false);
  expect(Object.keys(reliefForm('parent', parent, login).value)).toEqual([...RECORD]);
  expect(reliefForm('parent', {}, login).value).toMatchObject({ ...login, AdmisNo: '', ULORId: '', IdexId: '' });
});

it.each<[keyof ReliefApplication, string, boolean]>([
  ['IFSC_Code', 'KVRB000123A', false],
  ['MICRCode', 'KVRB0001234', true],
  ['MICRCode', '60000200', false],
  ['ClsInput', 'XII', true],
  ['ClsInput', 'IX', false],
  ['FatherName', 'Kumar 2', false],
  ['StudACno', '123456789', false],
  ['StudName', "Mary O'Neil 2", true],
  ['school_name', 'Government (Boys) High School No. 2', true],
  ['AdmisNo', '', true],
])('%s may be "%s": %s', (name, value, isValid) => {
  expect(reliefForm('parent', { ...parent, [name]: value }, login).controls[name].valid).toBe(isValid);
});
