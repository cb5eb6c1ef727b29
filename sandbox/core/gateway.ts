/*
 * Answers requests for sections, staff, pupils and course contents from the schools' shared data,
 * without changing it. Handlers pick the school by the id in the query, cut the records down to
 * the fields asked for and mostly pass them through `listOf`.
 */
import { listOf, room } from '../department/room.ts';
import { courseContents } from './lists.ts';
import { findSchool, pupilsOf, schools } from './school.ts';

/** The serverless gateways: they answer with bare lists, and with null in place of an empty one. */
export const gateway = room({
  data: (of) => of(schools),
  open({ gateway, secondGateway }, schools) {
    const school = (id: string) => findSchool(schools, id);

    gateway.get('/mobileattendance/classsection', ({ query }) => listOf(school(query['schId'])?.sections));

    // The query names no school, so the staff of all schools are searched. A teacher with
    // "3-A,4-B" gets class 3 section A and class 4 section B.
    gateway.get('/mobileattendance/classteacher', ({ query }) => {
      const staff = schools.flatMap((school) => school.staff);
      const taught = staff.find((member) => member.teacher_id === Number(query['tchId']))?.class || '';
      // Splitting an empty text gives one empty item, which the filter removes; otherwise a
      // teacher without a class would get a bogus section.
      const sections = taught.split(',').filter(Boolean);
      return listOf(
        sections.map((pair) => {
          const [ClsID, Sectn] = pair.split('-');
          return { ClsID: Number(ClsID), Sectn };
        }),
      );
    });

    gateway.get('/mobileattendance/studentlist', ({ query }) => {
      // An unknown school is treated like one without pupils.
      const found = school(query['schId']);
      const pupils = found ? pupilsOf(found, query['classId'], query['section']) : [];
      return listOf(
        pupils.map(({ id, user_id, name, gender, phone_number }) => ({
          ...{ id, unique_id_no: user_id, name, gender, phone_number },
        })),
      );
    });

    gateway.get('/mobileattendance/stafflist', ({ query }) => listOf(school(query['schId'])?.staff));

    // Just pupils with `rte` set are listed. Gender becomes 1 for 'Male' and 2 for any other
    // value.
    secondGateway.get('/rte_attdn_lambda_python', ({ query }) =>
      listOf(
        school(query['school_id'])
          ?.pupils.filter((pupil) => pupil.rte)
          .map((pupil) => ({
            Cls: pupil.class_studying_id,
            Section: pupil.class_section,
            Name: pupil.name,
            Gender: pupil.gender === 'Male' ? 1 : 2,
            MblNmbr: pupil.phone_number,
            ULOR_ID: pupil.user_id,
          })),
      ),
    );

    gateway.get('/zarp/zarptrng', ({ query }) => courseContents(query['stdclass']));
  },
});
