/*
 * Keeps a list of visits in memory and answers three routes from it. A client first asks for the
 * departments of a visit by staff and date, then for the pupils of one department by its
 * `sprwise_idx_id`, and finally posts their attendance. The post replaces the department's pupils
 * in that same list, so the next request for them returns what was saved.
 */
import type { InternshipPupil, InternshipSave, InternshipVisit } from '../../src/app/core/api/attendance.ts';
import { pupilsOf, schools } from '../core/school.ts';
import { day } from '../department/dates.ts';
import { newId, ok, refuse, room } from '../department/room.ts';

interface Visit {
  /** The login name of who visits. */
  staff: string;
  date: string;
  industry: Pick<InternshipVisit, 'industry_name' | 'industry_address'>;
  /**
   * The pupils are kept with their department for the second route; the first route leaves them
   * out of its answer.
   */
  departments: (Omit<InternshipVisit, 'industry_name' | 'industry_address'> & { pupils: InternshipPupil[] })[];
}

const motors = ['Kaveri Motors Private Limited', '14, Industrial Estate, Thenmalai, Kurinji District'];
const weavers = ['பூந்தோட்டம் கைத்தறி நெசவாளர் கூட்டுறவுச் சங்கம்', '3, Weavers Street, Poonthottam'];

/** Internships of class 11: today's are still to be recorded, of an earlier one the forenoon is. */
export const internship = room({
  data(of) {
    const pupils = pupilsOf(of(schools)[0], 11, 'A').map(({ name, user_id }) => ({ name, student_id: user_id }));
    // A null `id` stands for a pupil without a record; saving puts an id in its place.
    const blank = (from: number, to: number) => pupils.slice(from, to).map((pupil) => ({ ...pupil, id: null }));
    // Uses up six numbers from `id` on, so 800 takes 800 to 805. The bases must lie at least six
    // apart, because the other routes find a department by `sprwise_idx_id` alone and take the
    // first match.
    const visit = (staff: string, date: string, id: number, [industry_name, industry_address]: string[]): Visit => ({
      staff,
      date,
      industry: { industry_name, industry_address },
      departments: [
        { visit_idx_id: id, sprwise_idx_id: id + 1, sub_department: 'Assembly', pupils: blank(0, 5) },
        {
          visit_idx_id: id + 2,
          sprwise_idx_id: id + 3,
          sub_department: 'பராமரிப்பு / Maintenance',
          pupils: blank(5, 9),
        },
        { visit_idx_id: id + 4, sprwise_idx_id: id + 5, sub_department: 'Stores', pupils: [] },
      ],
    });
    const earlier = visit('1003', day(-2), 810, motors);
    // Just the first department gets records; the pupils of the second keep their null ids.
    earlier.departments[0].pupils = earlier.departments[0].pupils.map((pupil) => ({
      ...pupil,
      id: newId(),
      visit_id: 77,
      visit_status_fn: 1,
      attendance_fn: 1,
      attendance_fn_at: `${day(-2)} 10:05:00`,
    }));
    return [visit('1003', day(), 800, motors), earlier, visit('1001', day(), 820, weavers)];
  },
  open({ ulor }, visits) {
    ulor.get('/vocIndustryDet', ({ query }) => {
      const visit = visits.find(({ staff, date }) => staff === query['staffId'] && date === query['visitDate']);
      if (!visit) return refuse('No visit');
      return ok(
        visit.departments.map(({ pupils, ...visited }): InternshipVisit => ({ ...visit.industry, ...visited })),
      );
    });

    ulor.get('/vocStuList', ({ query }) => {
      // Looks through the departments of all visits, whoever the staff member is. The id is
      // compared as text because query values arrive as text.
      const department = visits
        .flatMap(({ departments }) => departments)
        .find(({ sprwise_idx_id }) => String(sprwise_idx_id) === query['subDepId']);
      return department ? ok(department.pupils) : refuse('No such sub-department');
    });

    ulor.post('/vocAtteUpt', ({ body }) => {
      const { stuAttendance, id, ...record }: InternshipSave = body.records;
      const department = visits
        .flatMap(({ departments }) => departments)
        .find(({ sprwise_idx_id }) => String(sprwise_idx_id) === String(record.sprwise_idx_id));
      if (!department) return refuse('No such sub-department');
      // Made once before the loop, so that all pupils of the department share one visit id; an id
      // that was sent is kept.
      const visit_id = id || newId();
      department.pupils = department.pupils.map((pupil) => {
        const saved = stuAttendance.find(({ student_id }) => student_id === pupil.student_id);
        // Later spreads win: what was sent for one pupil overrides the shared record, which
        // overrides the stored values. Pupils that weren't sent still take on the shared record.
        return { ...pupil, ...record, ...saved, visit_id, id: saved?.id || newId() };
      });
      return ok([], { message: 'Internship attendance saved' });
    });
  },
});
