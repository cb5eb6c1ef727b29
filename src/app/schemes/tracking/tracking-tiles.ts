import { Code, sameCode } from '../../core/http/envelope';

export const HEADSETS = 1;
export const COMPUTERS = 2;
export const MAGAZINE = 3;
export const QV_KIT = 4;
export const QV_BOOK = 5;

export interface TrackingTile {
  menu: string;
  image: string;
  type: number;
}

const TILES: readonly TrackingTile[] = [
  { menu: 'Headsets Delivery', image: 'schemes/Headphone.svg', type: HEADSETS },
  { menu: 'Computers Delivery', image: 'schemes/Computer.svg', type: COMPUTERS },
  { menu: 'Magazine Delivery', image: 'schemes/Magazine Tracking.svg', type: MAGAZINE },
  { menu: 'QV Kit Delivery', image: 'schemes/QVkitdelivery.svg', type: QV_KIT },
  { menu: 'QV Book Delivery', image: 'schemes/QVbookdelivery.svg', type: QV_BOOK },
];

const isOneOf = (code: Code, ...codes: number[]) => codes.some((own) => sameCode(own, code));

export const isHeadMaster = (usertype: Code) => sameCode(usertype, 8);
export const isTeacher = (usertype: Code) => sameCode(usertype, 14);

/** Staff confirm the magazine; a school what fits its category. */
export function tilesFor({ usertype, catty_id, cate_id }: Record<'usertype' | 'catty_id' | 'cate_id', Code>) {
  const isShown = ({ type }: TrackingTile): boolean => {
    if (isTeacher(usertype) || isHeadMaster(usertype)) return type === MAGAZINE;
    if (!sameCode(usertype, 1)) return false;
    if (type === HEADSETS || type === COMPUTERS) return isOneOf(catty_id, 4, 5);
    return type !== MAGAZINE && !isOneOf(cate_id, 4, 5, 7, 8, 9, 10);
  };
  return TILES.filter(isShown);
}

/** The magazine is for classes 4 to 9. */
export const getsMagazine = (classId: Code) => Number(classId) >= 4 && Number(classId) <= 9;

interface Return {
  usertype: Code;
  class_id?: Code;
  sec?: Code;
  teachHm?: Code;
  hmTeach?: Code;
}

/** Where the back arrow of a receipt leads. */
export function wayBack({ usertype, class_id, sec, teachHm, hmTeach }: Return) {
  const hub = '/tabs/schemes-tracking';
  if (isTeacher(usertype)) return { path: hub, query: { back: class_id, cls: class_id, sec } };
  if (!isHeadMaster(usertype)) return { path: hub };
  if (sameCode(teachHm, 1)) return { path: '/tabs/hm-teachertracking', query: { cls: class_id, sec } };
  return { path: sameCode(hmTeach, 1) ? '/tabs/hm-teachertracking' : hub };
}
