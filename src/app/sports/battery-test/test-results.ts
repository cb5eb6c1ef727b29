import type { BatteryResult, SavedBatteryResult } from '../../core/api/sports';
import { Code, sameCode } from '../../core/http/envelope';
import { boysThenGirls } from '../../core/school/boys-first';
import { BatteryEvent } from './events';

/** How a pupil takes part in an event. */
export const PRESENT = '1';
export const ABSENT = '2';
export const CWSN = '3';
export const NC = '4';

/** What stands in place of a result. */
export const VALUES: Record<string, string> = { [ABSENT]: 'AB', [CWSN]: 'EX', [NC]: 'NC' };
/** What the button beside a pupil's name says. */
const CONTROLS: Record<string, string> = { [PRESENT]: 'Y', [ABSENT]: 'N', [CWSN]: 'N', [NC]: 'NC' };

/** How a local result stands to the server's. */
export const NEW = 1;
export const EDITED = 2;
export const SAVED = 3;

/** In `SmcPRST_ABST`, which means nothing else here: the latest download lacked the pupil. */
export const GONE = 0;

/** Which event of which section is held. */
export interface Sitting {
  event: BatteryEvent;
  classId: string;
  section: string;
  school: string;
}

/** A pupil with the result that is on the device. */
export interface TestedPupil {
  UNIQUEID: string;
  /** The number that the schools know. */
  ATT_ESK: Code;
  StudNam: string;
  /** "Male" or "Female" */
  Gendr: string;
  Class: string;
  /** `PRESENT` and the others. */
  AttendanceStatus: string;
  value: string | null;
  /** `NEW`, `EDITED` or `SAVED`. */
  status: Code;
  /** The server's id of the result. */
  indexid: Code;
}

export const controlOf = ({ AttendanceStatus }: TestedPupil): string | undefined => CONTROLS[AttendanceStatus];

/** A result that the server has can be corrected, but not taken back. */
export const isFixed = ({ status, AttendanceStatus }: TestedPupil) =>
  sameCode(status, SAVED) && sameCode(AttendanceStatus, PRESENT);

/** A result that only this device has. */
export const isUnsent = ({ status, value }: TestedPupil) => sameCode(status, EDITED) && !!value;

/** Boys first, each by name. Nobody else takes part. */
export const inOrder = (pupils: readonly TestedPupil[]): TestedPupil[] =>
  boysThenGirls(
    pupils.filter(({ Gendr }) => ['Male', 'Female'].includes(Gendr)),
    'Gendr',
    'StudNam',
  );

/** The long run's unit stands with the boys' times only. */
export const valueText = (pupil: TestedPupil, event: BatteryEvent | undefined): string =>
  event?.entry === 'minutes' && pupil.Gendr === 'Male' && pupil.value && sameCode(pupil.AttendanceStatus, PRESENT)
    ? `${pupil.value} Seconds`
    : (pupil.value ?? '');

/**
 * What a save sends of the pupils listed, with the ids and values that the server has at this moment: a result that got
 * there without an answer, or from another phone, is replaced and not stored twice.
 */
export function resultRecords(
  pupils: readonly TestedPupil[],
  saved: readonly SavedBatteryResult[],
  { event, school }: Sitting,
  teacher: Code,
  day: string,
): BatteryResult[] {
  return pupils.flatMap((pupil) => {
    const stored = saved.findLast(({ StudId }) => sameCode(StudId, pupil.UNIQUEID));
    const isUnchanged = sameCode(pupil.status, SAVED);
    if (isUnchanged && !(event.sendsAll && stored)) return [];
    const [status, value] = isUnchanged ? [stored!.Status, stored!.Value] : [pupil.AttendanceStatus, pupil.value];
    const isPresent = sameCode(status, PRESENT);
    if (isPresent && !value) return [];
    return [
      {
        IndxId: stored?.IndxId ?? pupil.indexid ?? '',
        SchlId: school,
        StuId: pupil.UNIQUEID,
        TchId: teacher,
        EvtId: event.id,
        EvtDte: day,
        Value: isPresent ? value : '',
        EvtStatus: status,
        Cls: pupil.Class,
        Gen: pupil.Gendr === 'Male' ? '1' : '2',
      },
    ];
  });
}
