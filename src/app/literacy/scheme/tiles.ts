/** A tile of the menu. The page that it opens gets it whole, in the query parameter `menudata`. */
export interface LiteracyTile {
  menu: string;
  image: string;
  id: number;
  url: string;
}

export const NO_SCHOOL = "Only a school's own login can enrol people, list them and mark who came.";

export const MENU = '/tabs/tarvel-omisk/dashboard';
const LEARNER = '/tabs/tarvel-omisk/learner';
const ATTENDANCE = '/tabs/tarvel-omisk/nilp-attendance';
const images = 'assets/images/dashboard';

export const [ADD_LEARNERS, ADD_VOLUNTEERS, SAVED, LEARNERS_ATTENDANCE, VOLUNTEERS_ATTENDANCE] = [
  { menu: 'Add Learners Details', image: `${images}/learns.svg`, id: 1, url: LEARNER },
  { menu: 'Add Volunteers Details', image: `${images}/Volunteers.svg`, id: 2, url: LEARNER },
  { menu: 'Saved Details', image: `${images}/BothDetails.svg`, id: 3, url: LEARNER },
  { menu: 'Learners Attendance', image: `${images}/BothDetails.svg`, id: 4, url: ATTENDANCE },
  { menu: 'Volunteers Attendance', image: `${images}/BothDetails.svg`, id: 5, url: ATTENDANCE },
] satisfies LiteracyTile[];

/** The tile that opened a page; the one given when the page was opened without any. */
export function tileOf(menudata: string | undefined, other: LiteracyTile): LiteracyTile {
  try {
    return { ...other, ...JSON.parse(menudata ?? '{}') };
  } catch {
    return other;
  }
}
