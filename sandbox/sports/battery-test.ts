import type {
  BatteryCount,
  BatteryResult,
  PeTeacherDetails,
  SavedBatteryResult,
} from '../../src/app/core/api/sports.ts';
import type { Save } from '../../src/app/core/http/envelope.ts';
import { dashboard } from '../core/dashboard.ts';
import { findSchool, pupilsOf, schools } from '../core/school.ts';
import { newId, ok, refuse, room } from '../department/room.ts';

const same = (a: unknown, b: unknown) => String(a) === String(b);

/** With the section that the pupil is in. */
type KeptResult = Partial<BatteryResult> & { Sec?: string };

/** The results of the physical-education tests, and what their teachers say of themselves. */
export const batteryTest = room({
  data: (of) => ({ schools: of(schools), profiles: of(dashboard).sportsProfiles, results: [] as KeptResult[] }),
  open({ ulor }, data) {
    ulor.get('/SprtsSveScrGetByEvtId', ({ query }) => {
      const rows = data.results.filter(
        (row) =>
          same(row.SchlId, query['SchlId']) &&
          same(row.Cls, query['Class']) &&
          same(row.Sec, query['Sec']) &&
          same(row.EvtId, query['EvntId']),
      );
      if (!rows.length) return refuse('No Data Found');
      return ok(
        rows.map(({ IndxId, StuId, EvtStatus, Value }): SavedBatteryResult => ({
          IndxId,
          StudId: `${StuId} `, // codes come with a blank, too
          Status: Number(EvtStatus),
          Value,
        })),
      );
    });
    // One with an id replaces the result that has it; one without is new, even for a pupil who has a result.
    ulor.post('/SprtsSveScrCUD', ({ body }) => {
      for (const record of (body as Save<BatteryResult[]>).records) {
        const pupil = data.schools.flatMap(({ pupils }) => pupils).find(({ id }) => same(id, record.StuId));
        const row = { ...record, Sec: pupil?.class_section };
        const known = data.results.findIndex((other) => same(other.IndxId, record.IndxId));
        if (known >= 0) data.results[known] = row;
        else data.results.push({ ...row, IndxId: newId() });
      }
      return ok([], { message: 'Saved Successfully' });
    });
    ulor.get('/SprtsBtryStudCnt', ({ query }) => {
      const school = findSchool(data.schools, query['SchlId']);
      if (!school) return refuse('No Data Found');
      return ok(
        school.sections.map(({ class_id, section }): BatteryCount => {
          const own = data.results.filter((row) => same(row.Cls, class_id) && row.Sec === section);
          const count = (event: number) => own.filter((row) => same(row.EvtId, event)).length;
          return {
            Class: class_id,
            Section: section,
            TotalStrength: pupilsOf(school, class_id, section).length,
            school_id: school.id,
            Event: [1, 2, 3, 4, 5].filter(count).map((EventId) => ({ EventId, total: count(EventId) })),
          };
        }),
      );
    });
    ulor.post('/PetTchrDtls', ({ body }) => {
      const { records } = body as Save<PeTeacherDetails>;
      data.profiles[String(records.TchrId)] = records;
      return ok([], { message: 'Saved Successfully' });
    });
  },
});
