import type {
  ArtCourseMaterial,
  ArtGroupUpload,
  ArtOtpStatus,
  ArtPupilRating,
  ArtSessionGroup,
} from '../../src/app/core/api/art.ts';
import { findSchool } from '../core/school.ts';
import { day } from '../department/dates.ts';
import { newId, ok, refuse, room } from '../department/room.ts';
import { art } from './art.ts';

const same = (a: unknown, b: unknown) => String(a) === String(b);

/** What happens in the sessions of the art groups: passwords, stars and uploads. */
export const artSessions = room({
  data: (of) => ({
    art: of(art),
    passwords: [] as string[],
    sessions: [] as (ArtOtpStatus & { date: string })[],
    ratings: [] as ArtPupilRating[],
    uploads: [] as ArtGroupUpload[],
    material: {
      video_1: 'mask-making.mp4',
      learning_plan: 'Masks of the harvest festival',
      learning_obj: 'Uses colour and pattern on purpose; knows what the masks of the region stand for',
      learning_outcomes: 'Makes a mask of paper and natural colours, and tells its story',
    } as ArtCourseMaterial,
  }),
  open({ ulor }, data) {
    ulor.post('/ArpHmOtpGenerate', () => {
      data.passwords.push(String(104_729 + data.passwords.length * 1_299));
      return { dataStatus: true, OTP: data.passwords.at(-1) };
    });

    ulor.get('/ArpSchlSessDetails', ({ query }) => {
      const { groups, batches, members, schools } = data.art;
      const pupils = findSchool(schools, query['SchlId'])?.pupils ?? [];
      const own = groups.filter((group) => same(group.ARPid, query['arp_id']) && same(group.SchlId, query['SchlId']));
      if (!own.length) return refuse('No Data Found');
      return ok(
        own.map((group): ArtSessionGroup => {
          const batch = batches.find(({ BatchId }) => same(BatchId, group.BatchId));
          const ids = members
            .filter(({ GroupId }) => same(GroupId, group.IndxId))
            .map(({ StudenId }) => String(StudenId));
          return {
            id: group.IndxId,
            batch_id: group.BatchId,
            group_name: group.GroupName ?? '',
            day: batch?.Day,
            session: batch?.Session,
            school_id: group.SchlId,
            students_details: pupils
              .filter(({ id }) => ids.includes(String(id)))
              .map(({ id, name, user_id }) => ({ id, name, user_id })),
          };
        }),
      );
    });

    ulor.get('/ArpVerifyOtpGet', ({ query }) => {
      const today = data.sessions.filter(({ date }) => date === query['SesDate']);
      return today.length ? ok(today) : refuse('No Data Found');
    });
    ulor.post('/ArpVerifyOtp', ({ body }) => {
      const { IndexId, StartOtp, EndOtp, GroupId } = body.records;
      const password = data.passwords.indexOf(StartOtp ?? EndOtp);
      if (password < 0) return refuse('Invalid OTP');
      data.passwords.splice(password, 1);
      const session = data.sessions.find(({ id }) => same(id, IndexId));
      if (session) session.EndStatus = 1;
      else data.sessions.push({ id: newId(), group_id: String(GroupId), StartStatus: 1, EndStatus: 0, date: day() });
      return ok([], { message: session ? 'Session Ended Successfully' : 'Session Started Successfully' });
    });

    ulor.get('/ArpCourMat', () => ok([data.material]));
    ulor.post('/ArpStudRating', ({ body }) => {
      data.ratings.push(...body.records);
      return ok();
    });
    ulor.post('/ArpFileUploads', ({ body }) => {
      data.uploads.push(body.records);
      return ok();
    });
  },
});
