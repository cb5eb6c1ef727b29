/*
 * Makes up the days, photos and counts that volunteers send from their centres, and keeps the
 * teachers' statuses for each month. Days aren't stored: they are worked out on request from the
 * volunteer, the year and the month, and a month without days is refused. Only the statuses are
 * state; they are added at the end and never replaced, so the last one for a month is the valid
 * one. Drawn photos are stored on opening, under the names that the answers refer to.
 */
import settings from '../../src/assets/settings.json' with { type: 'json' };
import type { TimelineStatus, VolunteerWithMonths } from '../../src/app/core/api/volunteer.ts';
import { ok, refuse, room } from '../department/room.ts';
import { volunteers, type Volunteer } from './volunteers.ts';

/**
 * Read once on loading; the statuses at the start and the lists of volunteers all go by this year.
 */
const YEAR = new Date().getFullYear();

/** Months to choose from; their values are numbers here and texts there. */
const reviewed = [
  { Mnth: 'February', value: 2 },
  { Mnth: 'March', value: '3' },
  { Mnth: 'April', value: 4 },
  { Mnth: 'June', value: 6 },
];
const unmarked = [
  { Mnth: 'January', value: 1 },
  { Mnth: 'April', value: '4' },
];

const PHOTOS = 5;
/**
 * The remainder keeps each index within the stored photos: 0 gives photo 1, 4 gives photo 5, and 5
 * gives photo 1 again.
 */
export const photoName = (number: number) => `hvb_atten/centre photo ${(number % PHOTOS) + 1}.jpg`;

/** Pupils before a blackboard, seen from behind. */
function photo(number: number): string {
  // Photo 0 has 4 pupils and photo 4 has 12, which fills two rows of six.
  const pupils = Array.from({ length: 4 + number * 2 }, (_, index) => {
    // Six to a row, 62 apart; the second row is 50 lower and shifted by 24, so that its heads show
    // between those in front. Index 7 stands at x = 40 + 62 + 24 = 126 and y = 240.
    const [x, y] = [40 + (index % 6) * 62 + (index > 5 ? 24 : 0), 190 + Math.floor(index / 6) * 50];
    const shirt = index % 3 ? '#e9eef5' : '#7fb0da';
    return `<circle cx="${x}" cy="${y}" r="17" fill="#2b211c"/><rect x="${x - 25}" y="${y + 17}" width="50" height="70" rx="18" fill="${shirt}"/>`;
  });
  const board = '<rect x="70" y="40" width="260" height="100" fill="#2f5d4a" stroke="#8a6a45" stroke-width="7"/>';
  const wall = `<rect width="400" height="300" fill="hsl(${30 + number * 25} 45% 80%)"/>`;
  const word = '<text x="200" y="103" font-size="34" fill="#fff" text-anchor="middle">அ ஆ இ ஈ</text>';
  // SVG paints in the order of the text, so the wall must come first and the pupils last.
  return `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 400 300">${wall}${board}${word}${pupils.join('')}</svg>`;
}

function schoolDays(year: number, month: number): string[] {
  // Months count from 1 here and from 0 in Date, so day 0 of this month number is the last day of
  // the month meant: (2024, 2, 0) is 29 February.
  const days = Array.from({ length: new Date(year, month, 0).getDate() }, (_, index) => index + 1);
  const two = (number: number) => String(number).padStart(2, '0');
  // getDay() is 0 on Sunday and 6 on Saturday; both leave 0 after % 6 and drop out. February 2024
  // keeps 21 of its 29 days.
  return days
    .filter((day) => new Date(year, month - 1, day).getDay() % 6)
    .map((day) => `${year}-${two(month)}-${two(day)}T00:00:00`);
}

/** Whether the volunteer's centre was open then: never in June, and in 2024 up to March. */
const hasDays = ({ sendsPhotos }: Volunteer, year: number, month: number) =>
  sendsPhotos && (year === YEAR ? month < 6 : year === 2024 && month < 4);

/** The teacher's word on a centre's month: 1 to 4 from the photos, 5 to 8 where no attendance was marked. */
const status = (VolId: number, Mnth: number | string, Status: string): TimelineStatus => ({
  ...{ IndxId: '', TchrId: '1002', VolId, Year: String(YEAR), Mnth, Status },
});

/** What the volunteers send of each day: a photo of the pupils, and how many were there. */
export const centreAttendance = room({
  data: (of): { statuses: TimelineStatus[] } => {
    const [first, second, , fourth] = of(volunteers);
    return {
      statuses: [
        status(second.id, 3, '2'),
        status(second.id, '1', '6'),
        status(first.id, 2, '1'),
        status(fourth.id, 4, '8'),
      ],
    };
  },
  open({ of, ulor, files, storage }, data) {
    files.data['hvb_atten_timeline/hvbattendencetimeline_month.json'] = { result: reviewed };
    files.data['hvb_atten_timeline/hvbNonMarkedAttendence_month.json'] = { result: unmarked };
    for (let number = 0; number < PHOTOS; number++) {
      const file = { bucket: settings.uploadsBucket, type: 'image/svg+xml', content: photo(number) };
      storage.set(photoName(number), file);
    }

    const find = (id: unknown) => of(volunteers).find((volunteer) => String(volunteer.id) === String(id));
    // Year is compared strictly with a text, so a status has to carry its year as text.
    const statusesOf = (id: unknown, year: unknown) =>
      data.statuses.filter(({ VolId, Year }) => String(VolId) === String(id) && Year === String(year));

    const volunteersOf = (teacher: string, belongs: (volunteer: Volunteer) => boolean) => {
      const own = of(volunteers).filter((volunteer) => String(volunteer.teacher_id) === teacher && belongs(volunteer));
      if (!own.length) return refuse('No Data Found');
      return ok(
        own.map(({ id, name }): VolunteerWithMonths => {
          // Statuses are numbers here and texts there.
          const given = statusesOf(id, YEAR).map(({ Mnth, Status }, index) => ({
            ...{ Mnth, Status: index % 2 ? Number(Status) : Status },
          }));
          // Without a status the field is null and not an empty list.
          return { VolId: id, VolName: name, AtndStatus: given.length ? given : null };
        }),
      );
    };
    ulor.get('/HvbVolLisByBlkTchr', ({ query }) => volunteersOf(query['TchrId'], () => true));
    // The same test that yields the days is turned round here, so a volunteer is listed for a
    // month exactly when there are no days to show for it.
    ulor.get('/HvbVolNonMrkdAtdncListTchr', ({ query }) =>
      volunteersOf(query['TchrId'], (volunteer) => !hasDays(volunteer, YEAR, Number(query['Month']))),
    );

    // An unknown volunteer and a closed centre both give an empty list, which the routes turn into
    // a refusal.
    const daysOf = (id: string, year: string, month: string) => {
      const volunteer = find(id);
      const isOpen = volunteer && hasDays(volunteer, Number(year), Number(month));
      return isOpen ? schoolDays(Number(year), Number(month)) : [];
    };
    // Two photos of the first day, none of the third.
    ulor.get('/HvbAttndceImgDtls', ({ query }) => {
      const days = daysOf(query['v_id'], query['year'], query['month']);
      if (!days.length) return refuse('No Data Found');
      // Days 1, 2, 3, 4 become 1, 1, 2, 4. The photo goes by the place in this new list, so the
      // two entries of the first day show different photos.
      const sent = [days[0], ...days.filter((_, index) => index !== 2)];
      return ok(sent.map((HvbDate, index) => ({ HvbDate, ContentNameS3: photoName(index) })));
    });
    // No counts of the fourth day.
    ulor.get('/HvbAtndAbstCnt', ({ query }) => {
      const days = daysOf(query['VolId'], query['Yr'], query['Mnth']).filter((_, index) => index !== 3);
      if (!days.length) return refuse('No Data Found');
      // Present runs from 6 to 14 and absent from '0' to '3', as text: index 10 gives 7 and '2'.
      // The index is counted after the fourth day has been taken out.
      return ok(days.map((Date, index) => ({ Date, TotPresent: 6 + (index % 9), TotAbs: String(index % 4) })));
    });

    ulor.get('/HvbTimLineImgStsGet', ({ query }) => {
      const given = statusesOf(query['VolId'], query['Year']).filter(({ Mnth }) => String(Mnth) === query['Mnth']);
      return given.length ? ok([{ Status: given.at(-1)!.Status }]) : refuse('No Data Found');
    });
    // Only the first record is read, and its volunteer has to exist before the status is kept.
    ulor.post('/HvbTimLineImgSts', ({ body }) => {
      const [record]: TimelineStatus[] = body.records;
      if (!find(record.VolId)) return refuse('This volunteer is not known');
      data.statuses.push(record);
      return ok([], { message: 'Status Saved Successfully' });
    });
  },
});
