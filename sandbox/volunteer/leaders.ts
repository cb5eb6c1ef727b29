import type { LeadVolunteerCandidate, LeadVolunteerChoice } from '../../src/app/core/api/volunteer.ts';
import { newId, ok, refuse, room } from '../department/room.ts';
import { volunteers, type Volunteer } from './volunteers.ts';

/** Who leads the volunteers. A teacher's final choice closes the matter. */
export const leaders = room({
  data: (of) => ({
    ids: new Map(of(volunteers).flatMap(({ id, leader }) => (leader ? [[id, newId()]] : []))),
    /** Of teachers, by id. */
    closed: new Set<string>(),
    posted: [] as LeadVolunteerChoice[][],
  }),
  open({ of, ulor }, data) {
    const ownOf = (teacher: string) => of(volunteers).filter(({ teacher_id }) => String(teacher_id) === teacher);
    const rowOf = ({ id, name, teacher_id, phone, block_id }: Volunteer): LeadVolunteerCandidate => ({
      ...{ VolId: id, VolName: name, TchrId: teacher_id, PhoneNo: phone, BlkId: String(block_id) },
    });
    const flag = (teacher: string) => (data.closed.has(teacher) ? 0 : '1');

    ulor.get('/HVBLeagueVolunteerGet', ({ query: { TeacherId } }) => {
      const own = ownOf(TeacherId).map((volunteer) => ({
        ...rowOf(volunteer),
        IndexId: data.ids.get(volunteer.id) ?? null,
        Leader: volunteer.leader ? '1' : null,
      }));
      return own.length ? ok(own, { Edit: flag(TeacherId) }) : refuse('No Data Found');
    });

    ulor.get('/HVBLeagueVolunteerVerifyGet', ({ query: { TeacherId } }) => {
      const chosen = ownOf(TeacherId)
        .filter(({ leader }) => leader)
        .map((volunteer) => ({ ...rowOf(volunteer), SelectLeader: volunteer.leader === 'final' ? '1' : 0 }));
      if (!chosen.length) return refuse('No Data Found');
      return ok(chosen, { Edit: flag(TeacherId), Verify_Edit: flag(TeacherId) });
    });

    ulor.post('/HVBLeagueVolunteerVerify', ({ body }) => {
      const records: LeadVolunteerChoice[] = body.records;
      data.posted.push(records);
      for (const { volunteer_id, teacher_id, select_leader } of records) {
        const volunteer = of(volunteers).find(({ id }) => id === volunteer_id);
        if (!volunteer) return refuse('This volunteer is not known');
        if (!data.ids.has(volunteer.id)) data.ids.set(volunteer.id, newId());
        if (select_leader === undefined) volunteer.leader ??= 'chosen';
        else volunteer.leader = select_leader ? 'final' : 'chosen';
        if (select_leader) data.closed.add(String(teacher_id));
      }
      return ok([], { message: 'Leaders Saved Successfully' });
    });
  },
});
