import { Code, sameCode } from '../../core/http/envelope';

const HEAD_MASTER = 8;
const TEACHER = 14;
/** Designations of those who teach the arts. */
const ART_DESIGNATIONS = [13, 18, 31, 40, 42, 54, 132];

export interface ArtUser {
  kind: Code;
  designation: Code;
}

export const isHeadMaster = ({ kind }: ArtUser) => sameCode(kind, HEAD_MASTER);
const isArtist = ({ kind, designation }: ArtUser) =>
  sameCode(kind, TEACHER) && ART_DESIGNATIONS.some((code) => sameCode(code, designation));
const isOtherTeacher = (user: ArtUser) => sameCode(user.kind, TEACHER) && !isArtist(user);

const ENTRIES = [
  { label: 'ARP Mapping', path: 'arp-mapping', isFor: isHeadMaster },
  { label: 'Session Creation', path: 'session-creation', isFor: isHeadMaster },
  { label: 'Art Groups', path: 'art-groups', isFor: isHeadMaster },
  { label: 'Generate OTP', path: 'generate-otp', isFor: isHeadMaster },
  { label: 'Group Creation', path: 'group-creation', isFor: isOtherTeacher },
  { label: 'Student List', path: 'students', isFor: isOtherTeacher },
  { label: 'My Sessions', path: 'my-session-detail', isFor: isArtist },
  { label: 'Group Anchor', path: 'group-anchor', isFor: () => true },
];

export const entriesFor = (user: ArtUser) => ENTRIES.filter(({ isFor }) => isFor(user));
