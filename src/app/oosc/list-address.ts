import { OoscStudentRow } from '../core/api/oosc';
import { withQuery } from '../core/http/address';
import { Code } from '../core/http/envelope';

/** The address of one of the survey lists; what has no value is left out. */
export const listAddress = (path: string, query: Record<string, Code> = {}) =>
  withQuery(`/tabs/${path}`, Object.fromEntries(Object.entries(query).filter(([, value]) => (value ?? '') !== '')));

/** The pupils of the same school and year. */
export const pupilsAddress = (
  { school_name: schoolname, acad_yr, ac_year }: Partial<OoscStudentRow>,
  school: Code,
  block: Code,
) => listAddress('ooscsurvey', { school, schoolname, block, year: acad_yr || ac_year, Id: 1 });
