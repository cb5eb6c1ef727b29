import type {
  Grievance,
  GrievanceChange,
  GrievanceLevelStatus,
  GrievanceLog,
  ListedGrievance,
} from '../../core/api/staff';
import { Code, sameCode } from '../../core/http/envelope';
import { dayText, today } from '../../core/ui/day';
import { Texts } from './grievance-texts';

export const SUBMITTED = 1;
export const RESOLVED = 4;
export const REOPENED = 5;

export const DOCUMENTS = ['GrievanceDoc1', 'GrievanceDoc2', 'GrievanceDoc3', 'GrievanceDoc4', 'GrievanceDoc5'] as const;
export type DocumentSlot = (typeof DOCUMENTS)[number];
const RESOLUTIONS = ['ResolveDoc1', 'ResolveDoc2', 'ResolveDoc3'] as const;

/** What a save sends. The handling office's fields go back as they came. */
const RECORD = [
  'IndexId',
  'GrNo',
  'TeacherId',
  'SchoolKeyId',
  'MblNo',
  'ActiveStatus',
  'GrievanceStatus',
  'GrievanceUpdatedBy',
  'GrievanceUpdatedDate',
  'UpdatedRemarks',
  'BlkId',
  'Department',
  'GrievanceLevel',
  'GrievanceType',
  'GrievanceCategory',
  'GrievanceDate',
  'grievancePendays',
  ...DOCUMENTS,
  'Remarks',
  'FileNumber',
  'Issue',
  'OtherIssue',
] as const;

/** The office has not taken it up yet. */
export const isOpen = ({ GrievanceStatus }: Pick<Grievance, 'GrievanceStatus'>) =>
  Number(GrievanceStatus) === SUBMITTED;
/** By the office, or from another phone. */
export const CHANGED = 'This application has changed meanwhile. Please check.';

const ENTERED = [
  ...['GrievanceCategory', 'Issue', 'OtherIssue', 'GrievanceType', 'MblNo', 'Remarks', 'FileNumber'],
  ...DOCUMENTS,
] as const;

/** What its staff member has entered, to tell whether it was changed. */
export const contentOf = (row: Grievance) =>
  JSON.stringify([dayText(row.GrievanceDate), ...ENTERED.map((field) => String(row[field] ?? ''))]);

const LOGGED = [
  'TeacherId',
  'SchoolKeyId',
  'MblNo',
  'ActiveStatus',
  'Department',
  'GrievanceType',
  'GrievanceLevel',
  'GrievanceCategory',
  'GrievanceDate',
  ...DOCUMENTS,
  'Remarks',
  'GrievanceStatus',
  'GrievanceUpdatedBy',
  'GrievanceUpdatedDate',
  'UpdatedRemarks',
  'Issue',
  'OtherIssue',
  'FileNumber',
  ...RESOLUTIONS,
] as const;

export const recordOf = (values: Partial<Grievance>) =>
  Object.fromEntries(RECORD.map((field) => [field, values[field] ?? null])) as unknown as Grievance;

/** The number by which its owner knows a grievance. Only blocks of one or two digits are filled up to three. */
export function referenceNumber(block: Code, number: Code): string {
  const text = String(block || '000');
  const zeros = { 3: '', 2: '0' }[text.length] ?? '00';
  return `GR/B${zeros}${text}/${number}`;
}

/** Whole days up to today. */
export function pendingDays(date: Code): number {
  const days = [today(), dayText(date, 'yyyy-MM-dd')].map((day) => Date.parse(day) / 86_400_000);
  return days[0] - days[1];
}

/**
 * Where the grievance stands at the office that handles it: the state, a district, an education district, a block or a
 * school, 1 to 5. The fields bear the number of that level.
 */
export function levelStatus(row: ListedGrievance, status: number): GrievanceLevelStatus {
  const level = `Level${Number(row.GrievanceLevel)}` as const;
  return {
    IndexId: row.id,
    grId: row.IndexId,
    [`${level}Sts`]: status,
    [`${level}Date`]: today(),
    [`${level}Rmks`]: '',
  } as GrievanceLevelStatus;
}

/** What was saved, for the department's log. `grId` is the key that the save was answered with. */
export function logCopy(
  saved: Partial<ListedGrievance> | GrievanceChange,
  grId: Code,
  level?: GrievanceLevelStatus,
): GrievanceLog {
  const fields = Object.entries(saved).filter(([field]) => LOGGED.some((logged) => logged === field));
  return { grId, ...Object.fromEntries(fields), ...level, IndexId: '' };
}

/** The documents of a resolved one. Status 6, which has no name, counts as resolved here. */
export const resolutionsOf = (row: ListedGrievance) =>
  [RESOLVED, 6].includes(Number(row.GrievanceStatus)) ? RESOLUTIONS.flatMap((field) => row[field] || []) : [];

/** The grievances as the list shows them, newest first. What the server sent stays in `row`. */
export function cardsOf(rows: readonly ListedGrievance[], block: Code, texts: Texts) {
  const labelIn = (list: Texts['grievanceStatus'], code: Code) =>
    list.find(({ value }) => sameCode(value, code))?.label ?? '';
  const cards = rows
    .toSorted((a, b) => String(b.GrievanceDate ?? '').localeCompare(String(a.GrievanceDate ?? '')))
    .map((row) => ({
      row,
      status: Number(row.GrievanceStatus),
      date: dayText(row.GrievanceDate),
      reference: referenceNumber(block, row.GrNo),
      typeLabel: labelIn(texts.grievanceTypeList, row.GrievanceType),
      categoryLabel: labelIn(texts.grievanceCategoryList, row.GrievanceCategory),
      statusLabel: labelIn(texts.grievanceStatus, row.GrievanceStatus),
    }));
  // The department may list a grievance more than once: the last one holds, in the place of the first.
  return [...new Map(cards.map((card) => [card.reference, card])).values()];
}

export type GrievanceCard = ReturnType<typeof cardsOf>[number];

export function found(cards: readonly GrievanceCard[], search: string): readonly GrievanceCard[] {
  const word = search.trim().toLowerCase();
  return cards.filter(({ row, status: _, ...shown }) =>
    [row.GrievanceDate, ...Object.values(shown)].some((text) =>
      String(text ?? '')
        .toLowerCase()
        .includes(word),
    ),
  );
}
