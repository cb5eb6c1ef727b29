/*
 * Keeps one list of nominations, each tying a teacher of a school to a programme, and answers from
 * it by school or by school and programme. Opening the room first stores the list of programmes
 * and a profile of the staff for each school. The routes read the list anew on each request, so a
 * saved nomination shows in the next answer. Ids arrive as numbers or texts and are compared as
 * texts.
 */
import type { NominatedTeacher, ProgrammeNomination, TeacherNomination } from '../../src/app/core/api/training.ts';
import type { Code } from '../../src/app/core/http/envelope.ts';
import settings from '../../src/assets/settings.json' with { type: 'json' };
import { day } from '../department/dates.ts';
import { newId, ok, refuse, room } from '../department/room.ts';
import { schools } from '../core/school.ts';

const programmes = [
  { value: '1', label: 'Career Guidance' },
  { value: '2', label: 'School Health Programme' },
  { value: 3, label: 'Science Exhibition' },
  { value: '4', label: 'மாணவர் மனசு ஆலோசனைக் குழு (Student Counselling Committee)' },
];

/** As it is sent, with the teacher's id as it is given back. */
type KeptNomination = ProgrammeNomination &
  Pick<TeacherNomination, 'SchlId' | 'NomProgram' | 'Status'> &
  Partial<TeacherNomination>;

/** Whom the schools have nominated for which programme. */
export const nominations = room({
  data: (of) => {
    const [school] = of(schools);
    // The teacher's id is made text here, as the save route does too; grouping by teacher compares
    // it strictly.
    const nomination = (IndxID: number, teacher: number, NomProgram: string, isactive = 1): KeptNomination => ({
      IndxID,
      SchlId: school.id,
      teacher_id: String(teacher),
      NomProgram,
      isactive,
      Status: 2,
    });
    return {
      schools: of(schools),
      list: [
        nomination(801, 1002, '1'),
        nomination(802, 1002, '4'),
        nomination(803, 1004, '2'),
        nomination(804, 1005, '2', 0),
        nomination(805, 1004, '2'), // once more
      ],
    };
  },
  open({ ulor, storage }, data) {
    const put = (name: string, content: unknown) =>
      storage.set(name, { bucket: settings.uploadsBucket, type: 'application/json', content: JSON.stringify(content) });
    put('sch_programs_mapp_json_list.json', { list: programmes });
    for (const { id, staff } of data.schools) {
      const teacherlist = staff.map(({ Designation, teacher_id, teacher_name, gender }) => ({
        Designation,
        teacher_id,
        teacher_name,
        gender: gender === 'Male' ? 1 : 2,
        Date: day(),
        Status: 1,
      }));
      // Each school has its own file, with its id in the name: school 7 would get
      // school_profile_info_data_7.json.
      put(`school_profile_info_data_${id}.json`, { teacherlist });
    }

    const ofSchool = (id: string) => data.list.filter(({ SchlId }) => String(SchlId) === id);
    ulor.get('/GetTeacNominPro', ({ query }) => {
      const active = ofSchool(query['school_id']).filter((row) => Number(row.isactive) === 1);
      // The set names each teacher once, in order of first appearance. The active rows at the
      // start are 801 and 802 of teacher 1002, and 803 and 805 of teacher 1004, so two teachers
      // result with two items each. Teacher 1005 is left out, as row 804 is inactive.
      const teachers = [...new Set(active.map((row) => row.teacher_id))];
      // The spread comes first so that dataStatus ends up as the number 0, the counterpart of the
      // 1 sent on success.
      if (!teachers.length) return { ...refuse('No Data Found'), dataStatus: 0 };
      const items = (teacher: Code): NominatedTeacher['NomProgram'] =>
        active
          .filter((row) => row.teacher_id === teacher)
          .map((row) => ({ id: row.IndxID, nomination_program_type: Number(row.NomProgram) }));
      return ok(
        teachers.map((teacher_id): NominatedTeacher => ({ teacher_id, NomProgram: items(teacher_id) })),
        { dataStatus: 1 },
      );
    });
    ulor.get('/GetTeacNominProID', ({ query }) => {
      // Inactive rows stay in here, unlike in the list by teacher: programme '2' gives 803, 804
      // and 805 at the start.
      const rows = ofSchool(query['SchlId']).filter((row) => String(row.NomProgram) === query['ProId']);
      return rows.length ? ok(rows, { dataStatus: 1 }) : { ...refuse('No Data Found'), dataStatus: 0 };
    });
    ulor.post('/TeacNominProSave', ({ body }) => {
      for (const record of body.records as TeacherNomination[]) {
        const row = { ...record, teacher_id: String(record.TeachId), NomProgram: String(record.NomProgram) };
        // A record without an id, or with one that isn't in the list, gives -1 and counts as new.
        const known = data.list.findIndex(({ IndxID }) => String(IndxID) === String(record.IndxID));
        // A new row gets its own id after the spread, whatever was sent. A known row is merged
        // instead: sent fields win, and fields that weren't sent keep their values.
        if (known < 0) data.list.push({ ...row, IndxID: newId() });
        else data.list[known] = { ...data.list[known], ...row };
      }
      return { dataStatus: 1, message: 'Saved' };
    });
  },
});
