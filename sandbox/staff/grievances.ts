import { readFileSync } from 'node:fs';
import type {
  Grievance,
  GrievanceChange,
  GrievanceLevelStatus,
  GrievanceLog,
  GrievanceStaff,
  ListedGrievance,
} from '../../src/app/core/api/staff.ts';
import settings from '../../src/assets/settings.json' with { type: 'json' };
import { schools, type School } from '../core/school.ts';
import { day } from '../department/dates.ts';
import { pdf } from '../department/pdf.ts';
import { ok, refuse, room, save, type Row } from '../department/room.ts';

const CLASS_TEACHER = 1002;

/** The class teacher's grievances, one in each state. Codes are now numbers, now text. */
function sampleGrievances(): ListedGrievance[] {
  type Own = 'GrievanceStatus' | 'GrievanceDate' | 'Issue' | 'Remarks';
  const grievance = (number: number, more: Pick<ListedGrievance, Own> & Partial<ListedGrievance>): ListedGrievance => ({
    IndexId: 500 + number,
    GrNo: number,
    TeacherId: CLASS_TEACHER,
    SchoolKeyId: 4101,
    MblNo: '9000001002',
    ActiveStatus: 1,
    BlkId: 11,
    Department: '',
    GrievanceLevel: 4,
    GrievanceType: '1',
    GrievanceCategory: '1',
    GrievanceDoc1: 'application.pdf',
    FileNumber: '',
    OtherIssue: '',
    id: '',
    ...more,
  });
  return [
    grievance(17, {
      GrievanceStatus: '1',
      GrievanceDate: day(-3),
      Issue: '3',
      Remarks: 'Ten years of service were completed in June. The selection grade has not been granted.',
      id: 81,
    }),
    grievance(16, {
      GrievanceStatus: 2,
      GrievanceType: 2,
      GrievanceDate: `${day(-40)}T00:00:00`,
      grievancePendays: 40,
      Issue: 12,
      Remarks: 'The date of joining is wrong in the service record.',
      FileNumber: 'RC/112-A',
      GrievanceDoc2: 'order-page.png',
      id: 80,
    }),
    grievance(14, {
      GrievanceStatus: '3',
      GrievanceDate: day(-90),
      Issue: '7',
      Remarks: 'Certificate for a visit to my brother abroad.',
      MblNo: undefined,
    }),
    grievance(12, {
      GrievanceStatus: 4,
      GrievanceDate: day(-150),
      Issue: '99',
      OtherIssue: 'Increment of last year',
      Remarks: 'The yearly increment was not paid.',
      ResolveDoc1: 'reply.pdf',
      ResolveDoc2: 'order-page.png',
      id: 88,
    }),
    grievance(11, {
      GrievanceStatus: '4',
      GrievanceLevel: '2',
      GrievanceDate: day(-210),
      Issue: '5',
      Remarks: 'Permission to study for a master degree by correspondence.',
      GrievanceDoc1: null,
    }),
    grievance(9, {
      GrievanceStatus: '5',
      GrievanceDate: day(-300),
      Issue: '1',
      Remarks: 'Regularisation is pending since 2021.',
    }),
    grievance(4, {
      GrievanceStatus: 6,
      GrievanceDate: day(-420),
      Issue: '2',
      Remarks: 'The end of the probation was not recorded.',
      ResolveDoc1: 'reply.pdf',
    }),
  ];
}

/** What the training platform knows of a member of staff. Some have no mobile number there, some no record at all. */
function staffDetails(schools: School[], id: string): GrievanceStaff[] {
  const school = schools.find(({ staff }) => staff.some(({ teacher_id }) => String(teacher_id) === id));
  const person = school?.staff.find(({ teacher_id }) => String(teacher_id) === id);
  if (!school || !person) return [];
  return [
    {
      staffId: person.teacher_id,
      staffName: person.teacher_name,
      staffMobile: person.teacher_id % 2 ? '' : `900000${person.teacher_id}`,
      staffDist: school.district_name,
      staffBlock: school.block_name,
      staffDesign: person.Designation,
      staffSchool: school.name,
      staffStatus: 'Working',
      Archive: 0,
    },
  ];
}

export const grievances = room({
  data: () => ({
    grievances: sampleGrievances(),
    /** Where each grievance stands at its office. */
    levels: [] as GrievanceLevelStatus[],
    log: [] as GrievanceLog[],
    messages: [] as Row[],
  }),
  open({ training, web, storage, of }, data) {
    const file = (name: string, type: string, content: Buffer) =>
      storage.set(name, { bucket: settings.uploadsBucket, type, content });
    file('application.pdf', 'application/pdf', pdf('Application', ['To the Block Educational Officer, Thenmalai']));
    file('reply.pdf', 'application/pdf', pdf('Reply', ['Your application has been examined and granted.']));
    file('order-page.png', 'image/png', readFileSync(new URL('../media/film-poster.png', import.meta.url)));

    training.get('/GetStaffDetails', ({ query }) => ok(staffDetails(of(schools), query['teacherId'])));
    training.get('/StfGrvceGET', ({ query }) =>
      ok(data.grievances.filter(({ TeacherId }) => String(TeacherId) === query['UserId'])),
    );
    training.post('/StfGrvceCUD', ({ body }) => {
      const records: Grievance | GrievanceChange = body.records;
      if ('Flag' in records) {
        const saved = save(data.grievances, { IndexId: records.IndexId, GrievanceStatus: records.GrievanceStatus });
        return ok([], { message: 'Grievance Reopened', IndxID: saved.IndexId });
      }
      if (records.IndexId) {
        const { GrNo, ...record } = records;
        const saved = save(data.grievances, GrNo ? records : record);
        return ok([], { message: 'Updated Successfully', IndxID: saved.IndexId });
      }
      const Grno = Math.max(...data.grievances.map(({ GrNo }) => Number(GrNo))) + 1;
      const { IndexId: _, ...record } = records;
      const saved = save(data.grievances, { ...record, GrNo: Grno, GrievanceLevel: 4, id: '' });
      return ok([], { message: 'Saved Successfully', IndxID: saved.IndexId, Grno });
    });
    training.post('/grievanceStsCUD', ({ body: { records } }) => {
      if (!data.grievances.some(({ id }) => id && id === records.IndexId)) return refuse('No such grievance');
      data.levels.push(records);
      return ok([], { message: 'Status Updated Successfully' });
    });
    training.post('/grievanceLog', ({ body }) => {
      data.log.push(body.records);
      return ok();
    });

    web.post('/SendingSmsParGet1', ({ body: { records } }) => {
      if (typeof records.MobileNo !== 'number') return refuse('Not a number');
      data.messages.push(records);
      return ok();
    });
  },
});
