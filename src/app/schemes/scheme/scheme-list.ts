import type { BusPassPupil, SchemeQuery, SchoolPlace } from '../../core/api/schemes';
import { Code, Row, sameCode } from '../../core/http/envelope';

export const NOON_MEAL = 11;
export const BUS_PASS = 13;
export const BREAKFAST = 15;

/** The item of a scheme whose status is kept for each pupil. */
export const ITEMS: Record<number, number> = { [NOON_MEAL]: 44, [BUS_PASS]: 45, [BREAKFAST]: 47 };

/** The class section that the page is about. Class 0 stands for somebody without classes. */
export interface SectionContext {
  school: Code;
  classId: Code;
  section: string;
}

export function contextOf({ school_key_id, class_id, section }: Row): SectionContext {
  const hasClass = !!class_id && !sameCode(class_id, 0);
  return { school: school_key_id, classId: class_id, section: hasClass ? String(section ?? '').trim() : '' };
}

export const hasClass = ({ classId }: SectionContext) => !!Number(classId);

/** Asks for the pupils' status of a scheme's item. */
export const statusQuery = (
  scheme: number,
  { school, classId, section }: SectionContext,
): { records: SchemeQuery } => ({
  records: { Schm: scheme, Schl: school, Cls: classId, Sec: section, Item: ITEMS[scheme], Gen: '', Term: '' },
});

const servesClass = ({ class_applicable }: Row, classId: Code) =>
  String(class_applicable ?? '')
    .split(',')
    .some((applicable) => sameCode(applicable, classId));

const byName = (a: Row, b: Row) => Number(a['name'] > b['name']) - Number(a['name'] < b['name']);

/** A school files bus passes; its staff serve meals. Town schools have the breakfast only under one management. */
export function offeredSchemes(
  schemes: readonly Row[],
  { isSchool, classId, school }: { isSchool: boolean; classId: Code; school?: SchoolPlace },
): Row[] {
  const offered = isSchool
    ? schemes.filter(({ name }) => name === 'Bus Pass')
    : schemes.filter((row) => [NOON_MEAL, BREAKFAST].includes(Number(row['id'])) && servesClass(row, classId));
  const isWithoutBreakfast = school && Number(school.urbanrural) === 2 && Number(school.manage_cate_id) !== 1;
  return offered.filter(({ id }) => !(isWithoutBreakfast && sameCode(id, BREAKFAST))).toSorted(byName);
}

/** Of a pupil's bus pass. What the head master has approved can't be changed any more. */
export const isApplied = ({ AppliStatus }: Pick<BusPassPupil, 'AppliStatus'>) => sameCode(AppliStatus, 1);
export const isDelivered = ({ status }: BusPassPupil) => status === 'delivered';
export const isSettled = (row: BusPassPupil) => isApplied(row) && (isDelivered(row) || sameCode(row.HmRecive, 1));
