import type {
  AllocatedGroup,
  ArpMapping,
  ArpMappingEntry,
  ArtBatch,
  ArtGroup,
  ArtGroupMember,
  ArtSpecialTeacher,
  SchoolArpEntry,
  StudListEntry,
} from '../../src/app/core/api/art.ts';
import { findSchool, schools, type School } from '../core/school.ts';
import { ok, refuse, room, save } from '../department/room.ts';

/** Persons who teach the arts at the schools of a block: those that a school has mapped may take its groups. */
const persons = [
  { id: 7001, name: 'Amirthavalli Subramanian', key_art_form: 'Folk Dance' },
  { id: 7002, name: 'Bhuvaneswaran C', key_art_form: 'Vocal Music' },
  { id: 7003, name: 'Celine Mary J', key_art_form: 'Visual Arts' },
  { id: 7004, name: 'Dhanapal K', key_art_form: 'Folk Dance' },
  { id: 7005, name: 'Eswari P', key_art_form: 'Theatre' },
  { id: 7006, name: 'Faizal Rahman', key_art_form: 'Vocal Music' },
  { id: 7007, name: 'Gnanasekar M', key_art_form: 'Folk Dance' },
  { id: 7008, name: 'Hemalatha R', key_art_form: 'Visual Arts' },
  { id: 7009, name: 'Ilamaran V', key_art_form: null },
];

/** Designations of a school's own art teachers. */
const ART_TEACHERS = [18, 31, 40, 132];

const same = (a: unknown, b: unknown) => String(a) === String(b);
const isArtAge = ({ class_studying_id }: { class_studying_id: number }) =>
  class_studying_id >= 6 && class_studying_id <= 9;

/** The first school has planned its year; two of its pupils are in no group yet. The second school begins. */
function sampleGroups(school: School) {
  const group = (IndxId: number, BatchId: number, GroupName: string, ARPid: number, ArpAnchor: number) => ({
    IndxId,
    BatchId,
    ARPid,
    SchlId: school.id,
    GroupName,
    ArpArtFacilitator: 1003,
    ArpAnchor,
  });
  const groups: ArtGroup[] = [
    group(502, 1, 'Group 2', 7001, 1009),
    group(501, 1, 'Group 1', 1017, 1003),
    group(503, 3, 'Group 1', 1017, 1010),
  ];
  const places = [
    ...Array(49).fill({ BatchId: 1, GroupId: 501 }),
    ...Array(51).fill({ BatchId: 1, GroupId: 502 }),
    ...Array(17).fill({ BatchId: 3, GroupId: 503 }),
  ];
  const pupils = school.pupils.filter(isArtAge);
  const members = places.map((place: Pick<ArtGroupMember, 'BatchId' | 'GroupId'>, index): ArtGroupMember => ({
    IndxId: 9000 + index,
    SchlId: school.id,
    StudenId: pupils[index].id,
    ...place,
    Cls: pupils[index].class_studying_id,
    Sec: pupils[index].class_section,
  }));
  return { groups, members };
}

/** The art programme: who teaches it, a school's batches of 200 pupils, their groups, and who is in them. */
export const art = room({
  data: (of) => {
    const all = of(schools);
    const SchlId = all[0].id;
    return {
      schools: all,
      persons: persons.map((person) => ({ ...person })),
      /** Resource persons of a school: those of groups can't be given up. */
      mappings: [
        { IndxId: 301, ARPid: 7001, SchlId, Isactive: 1 },
        { IndxId: 302, ARPid: 7005, SchlId, Isactive: 0 },
      ] as ArpMapping[],
      batches: [
        { IndxID: 401, SchlId, BatchId: 1, Day: '1', Session: '1' },
        { IndxID: 402, SchlId, BatchId: 2, Day: '3', Session: '2' },
        { IndxID: 403, SchlId, BatchId: 3, Day: '5', Session: '4' },
      ] as ArtBatch[],
      ...sampleGroups(all[0]),
    };
  },
  open({ ulor }, data) {
    const ofSchool = <T extends { SchlId?: unknown }>(rows: readonly T[], id: unknown) =>
      rows.filter((row) => same(row.SchlId, id));
    const answer = (rows: readonly object[]) => (rows.length ? ok(rows) : refuse('No Data Found'));
    /** Some lists come without a word on how it went. */
    const bare = (rows: readonly object[]) => (rows.length ? { result: rows } : refuse('No Data Found'));
    const personOf = (id: unknown) => {
      const teacher = data.schools.flatMap(({ staff }) => staff).find(({ teacher_id }) => same(teacher_id, id));
      const person = data.persons.find((row) => same(row.id, id));
      return teacher ? { name: teacher.teacher_name, key_art_form: 'Drawing' } : person;
    };

    ulor.get('/ArpListSchl', ({ query: { SchlId } }) =>
      ok(
        data.persons.map((person): ArpMappingEntry => {
          const mapping = ofSchool(data.mappings, SchlId).find(({ ARPid }) => same(ARPid, person.id));
          const isPlaced = data.groups.some(({ ARPid }) => same(ARPid, person.id));
          return {
            ...person,
            IndxId: mapping?.IndxId ?? null,
            checkStaus: Number(mapping?.Isactive ?? 0),
            map_status: Number(isPlaced),
          };
        }),
      ),
    );
    ulor.post('/ArpMappingSchl', ({ body }) => {
      for (const record of body.records as ArpMapping[]) save(data.mappings, record, 'IndxId');
      return ok([], { message: 'Saved Successfully' });
    });

    ulor.get('/SchlBatchList', ({ query }) => bare(ofSchool(data.batches, query['SchlId'])));
    ulor.post('/SchlBatch', ({ body }) => {
      for (const record of body.records as ArtBatch[]) save(data.batches, record, 'IndxID');
      return ok([], { message: 'Saved Successfully' });
    });

    /** The school's own art teachers come first. */
    ulor.get('/SchlwiseArp', ({ query }) => {
      const own = findSchool(data.schools, query['schlId'])?.staff ?? [];
      const mapped = ofSchool(data.mappings, query['schlId']).filter(({ Isactive }) => Number(Isactive));
      return answer([
        ...own
          .filter(({ Designation_id }) => ART_TEACHERS.includes(Designation_id))
          .map(({ teacher_id, teacher_name }): SchoolArpEntry => ({ teacher_id, teacher_name, type: 1 })),
        ...mapped.map(({ ARPid }) => ({ teacher_id: ARPid, teacher_name: personOf(ARPid)?.name, type: 2 })),
      ]);
    });
    ulor.get('/SchlArtSpci', ({ query }) =>
      bare(
        ofSchool(data.groups, query['SchlId'])
          .slice(0, 1)
          .map(({ ArpArtFacilitator }) => ({ ArpArtFacilitator: String(ArpArtFacilitator) })),
      ),
    );
    ulor.get('/SchlGroupsList', ({ query }) =>
      bare(ofSchool(data.groups, query['SchlId']).filter(({ BatchId }) => same(BatchId, query['Batchid']))),
    );
    ulor.get('/ArtspltecherSchl', ({ query }) =>
      bare(
        (findSchool(data.schools, query['SchlId'])?.staff ?? [])
          .filter(({ category_id }) => category_id === 1)
          .map(({ teacher_id, teacher_name }): ArtSpecialTeacher => ({ Id: teacher_id, TechName: teacher_name })),
      ),
    );

    // The groups of a batch or, without a number of its own, one group with its pupils: known by its resource person.
    ulor.post('/SchlGroupsSave', ({ body }) => {
      const { records, group_detial: detail, studen_list: pupils } = body;
      for (const record of (records ?? []) as ArtGroup[]) save(data.groups, record, 'IndxId');
      if (detail) {
        const known = ofSchool(data.groups, detail.SchlId).find(({ ARPid }) => same(ARPid, detail.ARPid));
        const group = save(data.groups, { ...detail, IndxId: known?.IndxId ?? '' }, 'IndxId');
        for (const { SchlId, StudenId } of pupils as ArtGroupMember[]) {
          const member = data.members.find((row) => same(row.StudenId, StudenId));
          const place = { SchlId, StudenId, BatchId: group.BatchId, GroupId: group.IndxId };
          save(data.members, { ...place, IndxId: member?.IndxId ?? '' }, 'IndxId');
        }
      }
      return ok([], { message: 'Saved Successfully' });
    });

    ulor.get('/AllocateSchlGroups', ({ query }) =>
      bare(
        ofSchool(data.groups, query['SchlId']).map((group): AllocatedGroup => {
          const batch = ofSchool(data.batches, query['SchlId']).find(({ BatchId }) => same(BatchId, group.BatchId));
          const person = personOf(group.ARPid);
          return {
            batch_id: String(group.BatchId),
            group_id: group.IndxId,
            group_name: group.GroupName ?? '',
            day: batch?.Day,
            session: batch?.Session,
            teacher_name: person?.name ?? null,
            key_art_form: person?.key_art_form ?? null,
            anchor_id: String(group.ArpAnchor),
          };
        }),
      ),
    );
    ulor.get('/GetStudList', ({ query }) => {
      const pupils = findSchool(data.schools, query['SchlId'])?.pupils ?? [];
      return bare(
        ofSchool(data.members, query['SchlId']).map((member): StudListEntry => {
          const pupil = pupils.find(({ id }) => same(id, member.StudenId));
          return {
            id: member.StudenId,
            indexid: member.IndxId,
            batch_id: member.BatchId,
            group_id: String(member.GroupId),
            studId: member.StudenId,
            studName: pupil?.name,
            newUlorId: pupil?.user_id,
            Class: String(pupil?.class_studying_id),
            status: null,
          };
        }),
      );
    });
    // A save names everybody who is in a group of the school: who is missing has left.
    ulor.post('/AddStudToGroup', ({ body }) => {
      const saved = (body.records as ArtGroupMember[]).map((record) => save(data.members, record, 'IndxId'));
      const schoolId = saved[0]?.SchlId;
      data.members = data.members.filter(
        (row) => !same(row.SchlId, schoolId) || saved.some(({ IndxId }) => same(IndxId, row.IndxId)),
      );
      return ok([], { message: 'Saved Successfully' });
    });
  },
});
