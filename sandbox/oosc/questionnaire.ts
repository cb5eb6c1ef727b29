import type {
  DuplicateConfirmation,
  LegacyOoscSurveyRecord,
  LegacySurveyDayCheck,
  OoscChoice,
  OoscReasonType,
  ReferredPupil,
  SavedLegacySurvey,
  UlorHolder,
} from '../../src/app/core/api/oosc.ts';
import type { Code } from '../../src/app/core/http/envelope.ts';
import { newId, ok, refuse, room } from '../department/room.ts';
import { children } from './children.ts';

/** Children whom other districts have referred: one for every state of the survey. */
const referred: ReferredPupil[] = [
  { Status: null, dropout_reason: 'Migrated to Other Districts' },
  { Status: 1, gender: 2 },
  { Status: 2, gender: 3 },
  { Status: 3, phone_number: null },
  { Status: '', house_address: null },
].map((child, index) => ({
  student_id: 70001 + index,
  unique_id_no: String(3370000001 + index),
  name: ['Kannan P', 'Malathi S', 'Oviya R', 'Pandian K', 'Surya M'][index],
  gender: 1,
  class_studying_id: index + 6,
  house_address: `${index + 3}, Harbour Street, Uppalam`,
  phone_number: `5${900000001 + index}`,
  dropout_reason: '',
  referedDist: 'Neithal',
  ...child,
}));

const TYPES = ['To be admitted', 'To be verified', 'Non-Target', 'To be surveyed'];
/** 44, of children who can't be traced, has no type. */
const reasonTypes = Array.from({ length: 78 }, (_, index) => index + 1)
  .filter((code) => code !== 44)
  .map((code): OoscReasonType => ({
    dropout_code: String(code),
    dropout_reason: code,
    reason_type: TYPES[code % TYPES.length],
  }));

const same = (a: unknown, b: unknown) => String(a ?? '') === String(b ?? '');
const codeOf = (value?: OoscChoice | Code) => (value && typeof value === 'object' ? value.value : value);
const nameOf = (value?: OoscChoice | '' | null) => (value ? value.label : '');

/** A saved record as it is read again: codes, and the names of the places. */
const stored = (record: LegacyOoscSurveyRecord): SavedLegacySurvey => ({
  ...Object.fromEntries(Object.entries(record).map(([key, value]) => [key, codeOf(value)])),
  MigratCountryName: nameOf(record.MigratCountry),
  MigratStateName: nameOf(record.MigratState),
  MigratDistName: nameOf(record.MigratDist),
  MigratBlockName: nameOf(record.MigratBlock),
  InstituteName: nameOf(record.MigratInsti),
  PresentDistrictName: nameOf(record.DistrictId),
  PresentBlckId: codeOf(record.block),
  PresentBlckName: nameOf(record.block),
  PresentSchoolId: codeOf(record.AdmitSchool),
  PresentSchoolName: nameOf(record.AdmitSchool),
  ResdSchlID: codeOf(record.SplSchl),
  ResdCenterLoca: nameOf(record.SplSchl),
  SplSchlID: codeOf(record.SplSchl),
  SplSchlName: nameOf(record.SplSchl),
});

/** The older questionnaire, for children who left school and those who never went to one. */
export const questionnaires = room({
  data: () => ({
    records: [] as LegacyOoscSurveyRecord[],
    dayChecks: [] as (Partial<LegacySurveyDayCheck> & { id: Code })[],
    duplicates: [] as DuplicateConfirmation[],
    referred: structuredClone(referred),
  }),
  open({ ulor, of }, data) {
    const listed = of(children).listed;

    ulor.get('/OSCstudentsget', ({ query }) => (query['DistId'] === '1' ? ok(data.referred) : refuse('No Data Found')));

    /** The surveys of a year, as their teacher sees them; the sample schools' children stand in for hers. */
    ulor.get('/OOSCAcYearWiseStudList', ({ query }) => {
      const own = listed.filter((child) => same(child.school_id, 4101) && same(child.acad_yr, '2024-25'));
      if (query['AcYear'] !== '2023') return refuse('No Data Found');
      return ok(own.map((child, index) => ({ ...child, gender: String(child.gender), reason_type: TYPES[index % 4] })));
    });

    ulor.get('/OOSCStudInfoGet', ({ query }) => {
      const record = data.records.find((record) => same(record.StudID, query['stud_id']));
      if (record) return ok([stored(record)]);
      // Of a child without a school this endpoint knows nothing, or fails.
      return query['SchlId'] || query['stud_id'] !== '70002' ? refuse('No Data Found') : undefined;
    });
    ulor.get('/OscEnrlStuBRTEList', ({ query }) => {
      const record = data.records.find((record) => same(record.IndxID, query['IndexId']));
      return record ? ok([stored(record)]) : refuse('No Data Found');
    });
    /** A day check and the child that it found are one record. */
    ulor.get('/OoscSurveyData', ({ query }) => {
      const own = data.dayChecks.filter((check) => same(check.TeachID, query['TechId'])).toReversed();
      const childOf = ({ id }: { id: Code }) => data.records.find(({ IndxID }) => same(IndxID, id));
      return own.length ? ok(own.map((check) => ({ ...check, ...childOf(check) }))) : refuse('No Data Found');
    });

    ulor.post('/OOSCStudCUD', ({ body }: { body: LegacyOoscSurveyRecord | LegacySurveyDayCheck }) => {
      if ('survey_today' in body) {
        data.dayChecks.push({ ...body, id: newId() });
        return ok([], { message: 'Inserted Successfully' });
      }
      if (!codeOf(body.DrpOutRsn)) return refuse('The reason is missing');
      const isListed = !body.flag;
      const key = isListed ? 'StudID' : 'IndxID';
      const known = data.records.find((record) => same(record[key], body[key]));
      if (isListed && !same(known?.IndxID, body.IndxID)) return refuse('This child has been surveyed before');
      if (known) Object.assign(known, body);
      else data.records.push({ ...body, IndxID: body.IndxID || newId() });
      for (const child of listed) if (same(child.stud_id, body.StudID)) child.Status = 1;
      for (const child of data.referred) if (same(child.student_id, body.StudID)) child.Status = 2;
      return ok([], { message: known ? 'Updated Successfully' : 'Inserted Successfully' });
    });

    ulor.get('/OoscDupliVerfi', ({ query }) => {
      const child = listed.find((child) => same(child.new_ulor_id, query['UlorId']));
      if (!child) return refuse('No Data Found');
      const { student_name: name, father_name, mother_name } = child;
      const holder: UlorHolder = {
        ...{ name, father_name, mother_name },
        ...{ dob: '2012-05-06', aadhaar_uid_number: '500000000001' },
      };
      return ok([holder]);
    });
    ulor.post('/OoscDupliVerfiSave', ({ body }) => {
      data.duplicates.push(body.records);
      return ok();
    });
    ulor.get('/OoscReasonType', () => ok(reasonTypes));
  },
});
