import type { EyeAnswer, GeneralCheck, HealthCheckup } from '../../core/api/health';
import { Code } from '../../core/http/envelope';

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

export interface Bmi {
  height: string;
  weight: string;
  bmivalue: string;
}

/** What the three pages store, each in a table of its own. */
export interface CheckupTables {
  eyescreening: EyeAnswer;
  bmi: Bmi;
  general: GeneralCheck;
}

interface StoredCheckup {
  eyes: readonly EyeAnswer[];
  bmi: Bmi;
  general: GeneralCheck;
}

/** The server knows the checkup by this year. */
export const AC_YEAR = '2022-2023';

/** The body of `StudentCheckUp`. */
export function checkupBody(
  { schoolid, studentid }: CheckupPupil,
  day: string,
  sender: Code,
  { eyes, bmi, general }: StoredCheckup,
): HealthCheckup {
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
        StudentHeight: bmi.height,
        StudentWeight: bmi.weight,
        StudentBmi: bmi.bmivalue,
        TeacherId: sender,
      },
    ],
    HealthCheckUp: [general],
  };
}
