import { Row, sameCode } from '../http/envelope';

/** Boys by name, then girls. Others are counted, not listed. The fields hold the gender, 1 or 2, and the name. */
export function boysFirst(pupils: readonly Row[], gender: string, name: string) {
  const byName = (a: Row, b: Row) => Number(a[name] > b[name]) - Number(a[name] < b[name]);
  const listOf = (code: number) => pupils.filter((pupil) => sameCode(pupil[gender], code)).toSorted(byName);
  const [boys, girls] = [listOf(1), listOf(2)];
  return { total: pupils.length, boys: boys.length, girls: girls.length, list: [...boys, ...girls] };
}
