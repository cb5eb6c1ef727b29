import { Code, sameCode } from '../../core/http/envelope';

/** The server's tables that the pages of the enrolment work on, and how the pages look meanwhile. */
export interface EnrollmentTableSet {
  learner: string;
  learnerLog: string;
  volunteer: string;
  volunteerLog: string;
  look: Look;
}

interface Look {
  /** Of titles, choices and buttons. */
  text: string;
  /** What they stand on, so that they can be read in the sun. */
  ground: string;
  head: string;
  row: string;
}

const FIRST: EnrollmentTableSet = {
  learner: 'students_non_formal',
  learnerLog: 'students_non_formal_log',
  volunteer: 'teacher_volunteers',
  volunteerLog: 'teacher_volunteers_log',
  look: { text: '#993366', ground: '#ffffff', head: '#e184c2', row: '#faeaf5' },
};

const SECOND: EnrollmentTableSet = {
  learner: 'students_non_formal_slp',
  learnerLog: 'students_non_formal_log_slp',
  volunteer: 'teacher_volunteers_slp',
  volunteerLog: 'teacher_volunteers_log_slp',
  look: { text: '#cca300', ground: '#2e2500', head: '#e6b800', row: '#fff0b3' },
};

export const tableSet = (pageActive: Code) => (sameCode(pageActive, 1) ? FIRST : SECOND);

const PICTURES: Record<string, string> = { 1: 'enrollment.png', 2: 'literacy.png' };

/** Only the two sets that are named have a picture. */
export function pictureOf(pageActive: Code): string | undefined {
  const picture = PICTURES[String(pageActive)];
  return picture && `/assets/images/attendance/${picture}`;
}

/** A page's address with what it is to know; what has no value is left out. */
export function addressOf(path: string, query: Record<string, Code>): string {
  const known = Object.entries(query).filter(([, value]) => value !== undefined && value !== null);
  const text = new URLSearchParams(known.map(([name, value]) => [name, String(value)])).toString();
  return text ? `${path}?${text.replaceAll('+', '%20')}` : path;
}
