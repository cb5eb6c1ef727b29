import { Code, Row } from '../../core/http/envelope';

/** Whom a checkup is about, and who makes it. Its pages hand this on to each other as query parameters. */
export interface CheckupPupil {
  schoolid: string;
  class: string;
  section: string;
  studentname: string;
  studentid: string;
  clsteacherid: string;
  /** 2 for a woman. */
  screenedteachergender: string;
  /** "Female" for a girl. */
  studentgender: string;
  menu: string;
}

/** How the tables of the checkup know a pupil. */
export const keyOf = (pupil: CheckupPupil) => ({
  school_id: pupil.schoolid,
  class_studying_id: pupil.class,
  class_section: pupil.section,
  student_id: pupil.studentid,
});

/** What the three pages have stored, as it is stored. */
export interface StoredCheckup {
  eyes: readonly Row[];
  bmi: Row;
  general: Row;
}

/** The server knows the checkup by this year. */
export const AC_YEAR = '2022-2023';

/** The body of `StudentCheckUp`. */
export function checkupBody(
  { schoolid, studentid }: CheckupPupil,
  day: string,
  sender: Code,
  { eyes, bmi, general }: StoredCheckup,
) {
  return {
    Eyescreen: [
      {
        IndxID: '',
        SchlId: schoolid,
        ScreeningDate: day,
        SurveyId: '1005',
        StuId: studentid,
        TeacherId: sender,
      },
    ],
    EyescreenDetails: eyes,
    BMICheck: [
      {
        IndxId: '',
        SchlId: schoolid,
        ScreeningDate: day,
        AcYear: AC_YEAR,
        StudentId: studentid,
        StudentHeight: bmi['height'],
        StudentWeight: bmi['weight'],
        StudentBmi: bmi['bmivalue'],
        TeacherId: sender,
      },
    ],
    HealthCheckUp: [general],
  };
}
