import type { ArpMapping, ArpMappingEntry } from '../../core/api/art';
import { Code, Row, sameCode } from '../../core/http/envelope';

/** A school's own staff who count as resource persons. */
const OWN_ART_STAFF = [18, 31, 40, 132];

export const ownArtStaff = (staff: readonly Row[]) =>
  staff.filter((row) => OWN_ART_STAFF.some((code) => Number(row['Designation_id']) === code)).length;

export const isMapped = (person: ArpMappingEntry) => sameCode(person.checkStaus, 1);
export const isLocked = (person: ArpMappingEntry) => sameCode(person.map_status, 1);

/** What was ticked (true) or unticked during this visit, by the person's id. */
export type Ticks = ReadonlyMap<Code, boolean>;

const isNew = ({ IndxId }: ArpMappingEntry) => IndxId === null || IndxId === undefined || IndxId === '';

/** Whoever was ticked is mapped; whoever is not mapped and has a record from before is sent with it as inactive. */
export function mappingRecords(persons: readonly ArpMappingEntry[], ticks: Ticks, SchlId: Code): ArpMapping[] {
  return persons.flatMap((person) => {
    const ticked = ticks.get(person.id) === true;
    const mapped = ticks.get(person.id) ?? isMapped(person);
    if (isLocked(person) || (!ticked && (mapped || isNew(person)))) return [];
    return { IndxId: isNew(person) ? '' : person.IndxId, ARPid: person.id, SchlId, Isactive: ticked ? 1 : 0 };
  });
}
