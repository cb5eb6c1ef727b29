import type { MappedVolunteer, SelfReportAnswer, VolunteerVerification } from '../../src/app/core/api/volunteer.ts';
import { newId, ok, refuse, room } from '../department/room.ts';
import { photoName } from './attendance.ts';
import { volunteers, type Volunteer } from './volunteers.ts';

const photos = (...numbers: number[]) => numbers.map((number) => photoName(number));

/** Answers by the number of their question. */
const reportOf = (answers: Record<string, string>): SelfReportAnswer[] =>
  Object.entries(answers).map(([id, volun_response], index) => ({
    q_id: index % 2 && !isNaN(Number(id)) ? Number(id) : id,
    volun_response,
  }));

const [one, two, three, four] = photos(0, 1, 2, 3);
const purpose = 'மாணவர்களின் வாசிப்பு ஆர்வத்தைத் தூண்டுவதற்காக கிளை நூலகத்திற்கு அழைத்துச் சென்றோம்';

/** All done, with a photo of everything. */
const full = {
  ...{ 1: '1,4,6', 3: '1', 3.1: one, 3.2: purpose, 3.3: two, 3.4: 'அறிவியல் மையம்', 3.5: '', 3.6: '' },
  ...{ 4: '1', 4.1: three, 4.2: 'எண் அட்டைகள்', 4.3: four, 4.4: '', 4.5: '', 4.6: two },
  ...{ 5: '6', 6: '1', 6.1: one, 7: '1', 7.1: '1,3', '7.1.1': two },
};
/** Little done; the photo of the place is left over from an earlier answer. */
const little = { 1: '', 3: '2', 3.1: one, 4: '2', 5: '0', 6: '2', 7: '1', 7.1: '3' };
const some = { 1: '8', 3: '1', 3.1: 'gone.jpg', 3.2: '', 4: '1', 4.3: one, 5: '3', 6: '2', 7: '2', 7.1: '1' };

/** Scores that weren't asked for are empty, and the labels are missing in an older one. */
const completed = (volunteer: Volunteer, isOlder: boolean): Partial<VolunteerVerification> => ({
  id: newId(),
  volunteer_id: volunteer.id,
  ...{ volu_res_attd_jan: '1', volu_res_attd_score_jan: '5', volu_res_attd_feb: 2, volu_res_attd_score_feb: 3 },
  ...{ volu_res_attd_mar: '4', volu_res_attd_score_mar: '' },
  initiate_have_participate: isOlder ? undefined : 'Orvane,Belvintor ,Lumero Draskel',
  initiate_have_participate_verify: '2,1,2',
  ...{ upload_score1: '4', upload_score2: '3', upload_score3: '', tlm1_score: 5, tlm2_score: 2, tlm3_score: null },
  ...{ ac_year_verify: '2', ac_year_score: '4', upld_scrnshot_photo_score: '3' },
  ...{ did_you_talk_them_verify: '2', stud_lrn_sts_parnts_verify: 1, volun_overall_performance_score: '4' },
});

/** What the volunteers say of their year, and what their teachers have verified of it. */
export const evaluations = room({
  data: (of) => ({
    reports: new Map(
      of(volunteers).map(({ id, evaluation }, index) => [
        id,
        evaluation === 2 ? full : [full, little, some][index % 3],
      ]),
    ),
    saved: new Map<number, Partial<VolunteerVerification>>(
      of(volunteers)
        .filter(({ evaluation }) => evaluation !== 1)
        .map((volunteer, index) => {
          const record = completed(volunteer, index === 0);
          // Given back to the teacher: something is missing.
          const gaps = { volu_res_attd_mar: '', volun_overall_performance_score: '' };
          return [volunteer.id, volunteer.evaluation === 3 ? { ...record, ...gaps } : record];
        }),
    ),
  }),
  open({ of, ulor }, data) {
    ulor.post('/HvbVolunMapListByBlk', ({ body }) => {
      const own = of(volunteers).filter(({ teacher_id }) => String(teacher_id) === String(body.TchrId));
      if (!own.length) return refuse('No Data Found');
      return ok(
        own.map(({ id, name, evaluation }, index): MappedVolunteer => ({
          VolId: id,
          VolName: name,
          Tc_Status: index % 2 ? String(evaluation) : evaluation,
          VolunResponse: reportOf(data.reports.get(id)!),
          SmcVolun: index % 3 ? 6 : null,
          TcVerifyGet: [data.saved.get(id) ?? []].flat(),
        })),
      );
    });

    ulor.post('/HvbVolunResponseTcVerify', ({ body }) => {
      const records: VolunteerVerification = body.records;
      const volunteer = of(volunteers).find(({ id }) => id === records.volunteer_id);
      if (!volunteer) return refuse('This volunteer is not known');
      volunteer.evaluation = 2;
      data.saved.set(volunteer.id, { ...records, id: records.id || newId() });
      return ok([], { message: 'Verified Successfully' });
    });
  },
});
