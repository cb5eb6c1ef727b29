import { room } from '../department/room.ts';
import { courseContents } from './lists.ts';
import { findSchool, pupilsOf, schools } from './school.ts';

/** The serverless gateways: they answer with bare lists. */
export const gateway = room({
  data: (of) => of(schools),
  open({ gateway, secondGateway }, schools) {
    const school = (id: string) => findSchool(schools, id);

    gateway.get('/mobileattendance/classsection', ({ query }) => school(query['schId'])?.sections ?? []);

    gateway.get('/mobileattendance/classteacher', ({ query }) => {
      const staff = schools.flatMap((school) => school.staff);
      const taught = staff.find((member) => member.teacher_id === Number(query['tchId']))?.class || '';
      return taught
        .split(',')
        .filter(Boolean)
        .map((pair) => {
          const [ClsID, Sectn] = pair.split('-');
          return { ClsID: Number(ClsID), Sectn };
        });
    });

    gateway.get('/mobileattendance/studentlist', ({ query }) => {
      const found = school(query['schId']);
      if (!found) return [];
      return pupilsOf(found, query['classId'], query['section']).map(({ id, user_id, name, gender, phone_number }) => ({
        id,
        unique_id_no: user_id,
        name,
        gender,
        phone_number,
      }));
    });

    gateway.get('/mobileattendance/stafflist', ({ query }) => school(query['schId'])?.staff ?? []);

    secondGateway.get('/rte_attdn_lambda_python', ({ query }) =>
      (school(query['school_id'])?.pupils ?? [])
        .filter((pupil) => pupil.rte)
        .map((pupil) => ({
          Cls: pupil.class_studying_id,
          Section: pupil.class_section,
          Name: pupil.name,
          Gender: pupil.gender === 'Male' ? 1 : 2,
          MblNmbr: pupil.phone_number,
          ULOR_ID: pupil.user_id,
        })),
    );

    gateway.get('/zarp/zarptrng', ({ query }) => courseContents(query['stdclass']));
  },
});
