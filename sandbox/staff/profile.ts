/*
 * Answers each section of a teacher's service record at a path of its own, for the teacher who is
 * signed in. A full sample record is made for the staff of all schools, then that of one teacher
 * is thinned out to show gaps. The sections of one record decide which endpoints exist, so the
 * records must have the same sections.
 */
import { schools, type Staff } from '../core/school.ts';
import { ok, refuse, room, type Row } from '../department/room.ts';

/**
 * Teachers who are not listed here get an empty Tamil name in their record.
 */
const tamilNames: Record<number, string> = { 1001: 'செல்வம் மு', 1002: 'கவிதா ரா', 1003: 'அன்பு கா' };

/** A complete record. Codes and dates are texts in some fields and numbers in others. */
const record = ({ teacher_id, teacher_name, gender, mbl_nmbr, Designation }: Staff) => ({
  getTeachrPersDet: [
    {
      teacher_id,
      teacher_name,
      teacher_name_tamil: tamilNames[teacher_id] ?? '',
      aadhar_no: '500012344321',
      gender: gender === 'Male' ? 1 : 2,
      group: 'B+',
      e_blood_grp: 3,
      staff_dob: '1984-06-05T00:00:00.000Z',
      social_cat: 'BC-Others',
      social_category: '2',
      e_prnts_nme: 'Ramasamy K',
      teacher_mother_name: 'Lakshmi R',
      teacher_spouse_name: 'Senthil Kumar M',
      disability_type: 1,
      school_key_id: 4101,
    },
  ],
  getTeachrAcademicDet: [
    {
      u_id: teacher_id,
      academic: 4,
      professional: 2,
      academicQualify: 'M.A. (Tamil)',
      profQualify: 'Diploma in Elementary Education',
      ugMonthPass: 'April',
      ugYearPass: '2005',
      pgMonthPass: 'May',
      pgYearPass: '2007',
      presentBlock: 'Thenmalai',
      prevDistrict: 'Mullai',
      prevBlock: 'Aatrangarai',
      pasdDeptExam: 'Account Test for Subordinate Officers',
      science_upto: 2,
      math_upto: '2',
      english_upto: '4',
      soc_study_upto: '3',
      lang_study_upto: '5',
    },
  ],
  getTeachrJoinDet: [
    {
      designation: Designation,
      appointedSub: 'All subjects',
      doj: '2009-07-01',
      staff_pjoin: '2009-07-01',
      doj_presentSchool: '2016-06-15',
      doj_service: '2009-07-01',
      doj_presentPostServc: '0',
      doj_presentStation: '2015-06-05',
      cps_gps_details: 'CPS 112233',
      mode_frstApntmnt: 'Direct recruitment',
      appointment_nature: '1',
    },
  ],
  getTeachrComnDet: [
    {
      mbl_nmbr,
      email_id: `${String(teacher_name).split(' ')[0].toLowerCase()}@school.example`,
      doorNo: '12/4',
      streetName: 'Pillaiyar Kovil Street',
      cityName: 'Poonthottam',
      district: 'Kurinji',
      e_prsnt_distrct: 1,
      pincode: 500011,
    },
  ],
  getTeachrTrngDet: [
    {
      trng_received: 1,
      trng_needed: 3,
      trained_comp: 1,
      trained_cwsn: '2',
      class_taught: 3,
      nonTeachingDays: 4,
    },
  ],
  teacherDetails: [{ class_taught: 3, subject1_name: 'Tamil', subject2_name: 'Mathematics', subject3_name: '' }],
  getTeachrBankDet: [
    { ifscCode: 'KRNJ0000123', bankBranch: 'Poonthottam', bankName: 'Kurinji Grama Bank', bankAcc: '000123456789' },
  ],
});

/**
 * Sections by name, each a list of rows, even where there is just one row.
 */
type ServiceRecord = Record<string, Row[]>;

/**
 * Calls record() once per teacher, so the changes to 1003 below stay in that teacher's own rows.
 * Teacher 1003 must be among the staff, or taking the record apart throws.
 */
function recordsOf(staff: readonly Staff[]): Record<string, ServiceRecord> {
  const records: Record<string, ServiceRecord> = Object.fromEntries(staff.map((one) => [one.teacher_id, record(one)]));
  // One teacher was never asked for a blood group or a bank, and was trained twice.
  const { getTeachrPersDet, getTeachrTrngDet, getTeachrBankDet } = records[1003];
  // Removes the field itself, so the answer lacks it altogether instead of holding an empty value.
  delete getTeachrPersDet[0]['group'];
  getTeachrPersDet[0]['disability_type'] = '';
  // Adds a changed copy; the first training row keeps its own values.
  getTeachrTrngDet.push({ ...getTeachrTrngDet[0], trng_received: '', nonTeachingDays: 0 });
  // Empties the list in place, because the record holds this same array. The section then has no
  // rows and is refused below.
  getTeachrBankDet.length = 0;
  return records;
}

/** The service records of staff, by teacher id and then by the section's path. */
export const profile = room({
  data: (of) => recordsOf(of(schools).flatMap((school) => school.staff)),
  open({ ulor }, records) {
    // Takes the section names from teacher 1002, who must therefore exist when the room opens.
    for (const section of Object.keys(records[1002])) {
      // Finds the rows by the signed-in user, not by a query. An unknown teacher and an empty
      // section get the same refusal.
      ulor.get(`/${section}`, ({ user }) => {
        const rows = records[user['teacher_id']]?.[section] ?? [];
        if (!rows.length) return refuse('No Data Found');
        // The teacherDetails section has an answer shape of its own, with its rows under incenfac;
        // the others use the usual one.
        return section === 'teacherDetails' ? { dataStatus: true, incenfac: rows } : ok(rows);
      });
    }
  },
});
