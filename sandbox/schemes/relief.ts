import type { ReliefDetails, ReliefRequest } from '../../src/app/core/api/schemes.ts';
import { schools } from '../core/school.ts';
import { newId, ok, refuse, room } from '../department/room.ts';

/** Applications for the relief fund, and what the school knows of its pupils for them. */
export const relief = room({
  data: () => ({ applications: [] as ReliefRequest[] }),
  open({ of, ulor }, data) {
    ulor.get('/BreadWinStudDetails', ({ query }) => {
      for (const school of of(schools)) {
        const pupil = school.pupils.find(({ id }) => String(id) === query['StudId']);
        if (!pupil) continue;
        const filed = data.applications.find(({ applicationData }) => applicationData.StudId === query['StudId']);
        const details: ReliefDetails & { photo: string } = {
          IdexId: null,
          StudName: pupil.name,
          school_name: school.name,
          DateOfBrith: '2014-05-06',
          AdmisNo: String(pupil.id).slice(-6),
          ULORId: pupil.user_id,
          Districtlist: school.district_id,
          Blocklist: school.block_id,
          Religion: null,
          photo: 'none',
          ...filed?.applicationData,
          StudId: null,
        };
        return ok([details]);
      }
      return ok([]);
    });

    ulor.post('/BreadWinnigsSchemeSave', ({ body }) => {
      const [application]: ReliefRequest[] = body.records;
      if (typeof application?.applicationData !== 'object') return refuse('The application is not complete');
      const { applicationData } = application;
      const place = data.applications.findIndex((row) => row.applicationData.IdexId === applicationData.IdexId);
      if (place < 0)
        data.applications.push({ ...application, applicationData: { ...applicationData, IdexId: newId() } });
      else data.applications[place] = application;
      return ok();
    });
  },
});
