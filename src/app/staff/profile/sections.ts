import { UlorService } from '../../core/api/ulor.service';
import { Code } from '../../core/http/envelope';
import { Table } from '../../core/storage/schema';
import { dayText } from '../../core/ui/day';

/** What a line says, the field that it shows and, where it isn't shown as it comes, how. */
type Line = [label: string, field: string, show?: (value: Code) => Code];

/** A part of the service record: where it comes from, where it is kept, and what is shown of it. */
export interface Section {
  label: string;
  /** Under assets/images/leave/. */
  image: string;
  method: Extract<keyof UlorService, `getTe${string}Details` | 'getTechrMainSubtaught'>;
  /** Where the answer holds the rows. */
  list: 'result' | 'incenfac';
  table: Table;
  lines: readonly Line[];
}

/** The text of a code; no code has none. */
const codes = (texts: Record<number, string>, other: string) => (code: Code) => {
  const key = String(code ?? '').trim();
  return key && (texts[Number(key)] ?? other);
};

const date =
  (format = 'dd/MMM/yyyy') =>
  (value: Code) =>
    String(value) === '0' ? '-' : dayText(value, format);

const gender = (code: Code) => (Number(code) === 1 ? 'Male' : 'Female');
const yesNo = (code: Code) => (Number(code) === 1 ? 'Yes' : 'No');

const disability = codes(
  {
    1: 'Not Applicable',
    2: 'Physically Challenged',
    3: 'Visually Impaired',
    4: 'Hearing Impaired',
    5: 'others',
  },
  'Loco motor',
);

const studyLevel = codes(
  {
    1: 'Below secondary',
    2: 'Secondary',
    3: 'Higher secondary',
    4: 'Graduate',
    5: 'Post graduate',
    6: 'M.Phil.',
    7: 'Ph.D.',
  },
  'Post-Doctoral',
);

const appointment = codes({ 1: 'Regular', 2: 'Contract' }, 'Part-Time');

const training = codes(
  {
    0: 'Not required',
    1: 'Subject knowledge',
    2: 'Pedagogical Issues',
    3: 'ICT Skills',
    4: 'Knowledge and skills to engage with CWSN',
    5: 'Leadership and management skills',
    6: 'Sanitation & Hygiene',
  },
  'Others',
);

const classTaught = codes(
  {
    1: 'Primary only',
    2: 'Upper primary only',
    3: 'Primary and Upper Primary',
    4: 'Secondary only',
    5: 'Higher Secondary only',
    6: 'Upper primary and Secondary',
    7: 'Secondary and Higher Secondary',
    8: 'Pre-Primary only',
  },
  'Pre-Primary and Primary',
);

export const SECTIONS: readonly Section[] = [
  {
    label: 'Personal Information',
    image: 'Personal info Profile.svg',
    method: 'getTeachrPerslDetails',
    list: 'result',
    table: 'TchrPersonalDetailsDb',
    lines: [
      ['Name', 'teacher_name'],
      ['Name of the staff', 'teacher_name_tamil'],
      ['Aadhaar Number', 'aadhar_no'],
      ['Gender', 'gender', gender],
      ['Blood Group', 'Grup'],
      ['Date of Birth', 'staff_dob', date()],
      ['Social Category', 'social_cat'],
      ["Father's Name", 'e_prnts_nme'],
      ["Mother's Name", 'teacher_mother_name'],
      ['Spouse Name,If appilcable', 'teacher_spouse_name'],
      ['Differently abled type,If any', 'disability_type', disability],
    ],
  },
  {
    label: 'Acadamic Qualification',
    image: 'Acadamic qualification.svg',
    method: 'getTechrAcadamicDetails',
    list: 'result',
    table: 'TchrAcadamicDetailsDb',
    lines: [
      ['Academic', 'academicQualify'],
      ['Professional', 'profQualify'],
      ['UG Month of Passing', 'ugMonthPass'],
      ['UG Year of Passing', 'ugYearPass'],
      ['PG Month of Passing', 'pgMonthPass'],
      ['PG Year of Passing', 'pgYearPass'],
      ['Present Block / Zone', 'presentBlock'],
      ['Previous District', 'prevDistrict'],
      ['Previous Block / Zone', 'prevBlock'],
      ['Passed Departmental Exam', 'pasdDeptExam'],
      ['Science Studied upto', 'science_upto', studyLevel],
      ['Maths Studied Upto', 'math_upto', studyLevel],
      ['English Studied Upto', 'english_upto', studyLevel],
      ['Social Studied Studied Upto', 'soc_study_upto', studyLevel],
      ['Language (as per Schedule VIII) studied up to', 'lang_study_upto', studyLevel],
    ],
  },
  {
    label: 'Joining Details',
    image: 'Joining details.svg',
    method: 'getTechrJoiningDetails',
    list: 'result',
    table: 'TchrJoiningDetailsDb',
    lines: [
      ['Designation of Staff', 'designation'],
      ['Appointed for the Subject', 'appointedSub'],
      ['Date of Joining', 'doj', date()],
      ['Date of Joining in Present Post', 'staff_pjoin', date()],
      ['Date of Joining in Present School/Institution', 'doj_presentSchool', date()],
      ['Date of Joining in Service', 'doj_service', date()],
      ['Date of Joining in Present Post Service', 'doj_presentPostServc', date()],
      ['Date of Joining in Present Station', 'doj_presentStation', date('MMM d, y')],
      ['GPF/CPS/EPF Details', 'cps_gps_details'],
      ['Mode of First Appointment', 'mode_frstApntmnt'],
      ['Nature of appointment', 'appointment_nature', appointment],
    ],
  },
  {
    label: 'Communication Details',
    image: 'Communication icon.svg',
    method: 'getTechrCommunicationDetails',
    list: 'result',
    table: 'TchrContactDetailsDb',
    lines: [
      ['Mobile Number', 'mbl_nmbr'],
      ['E-Mail ID', 'email_id'],
      ['Door no/Building Name', 'doorNo'],
      ['Street Name/Area name', 'streetName'],
      ['City name/ Village name', 'cityName'],
      ['District', 'district'],
      ['Pincode', 'pincode'],
    ],
  },
  {
    label: 'Training Details',
    image: 'Training details.svg',
    method: 'getTechrTrainingDetails',
    list: 'result',
    table: 'TchrTrainingDetailsDb',
    lines: [
      ['Training Received', 'trng_received', training],
      ['Training Need', 'trng_needed', training],
      ['Trained In Computers for Teaching Class Taught', 'trained_comp', yesNo],
      ['Trained to Teach CWSN Students', 'trained_cwsn', yesNo],
      ['Class Taught', 'class_taught', classTaught],
      ['Non teachning assignments in Last Academic Year', 'nonTeachingDays'],
    ],
  },
  {
    label: 'Main subjects Taught',
    image: 'Main subject taught.svg',
    method: 'getTechrMainSubtaught',
    list: 'incenfac',
    table: 'TchrMainSubDetailDb',
    lines: [
      ['Main subject taught', 'class_taught'],
      ['Subject 1', 'subject1_name'],
      ['Subject 2', 'subject2_name'],
      ['Subject 3', 'subject3_name'],
    ],
  },
  {
    label: 'Bank Details',
    image: 'Bank details.svg',
    method: 'getTechrBankDetails',
    list: 'result',
    table: 'TchrBankDetDb',
    lines: [
      ['Indian Finacial System Code', 'ifscCode'],
      ['Branch Name', 'bankBranch'],
      ['Bank Name', 'bankName'],
      ['Account Number', 'bankAcc'],
    ],
  },
];
