import type { AllocatedGroup } from '../../core/api/art';
import { Code, sameCode } from '../../core/http/envelope';
import { PickerOption } from '../../core/ui/picker-dialog.component';

/** The batches that have groups, rising: their numbers may have gaps. A group may still be without a batch. */
export const batchNumbers = (groups: readonly AllocatedGroup[]): number[] =>
  [...new Set(groups.map((group) => Number(group.batch_id)))].filter((batch) => batch > 0).sort((a, b) => a - b);

export const batchOptions = (numbers: readonly number[]): PickerOption[] =>
  numbers.map((value) => ({ label: `Batch ${value}`, value }));

export const groupsOfBatch = (groups: readonly AllocatedGroup[], batch: Code): AllocatedGroup[] =>
  groups.filter((group) => sameCode(group.batch_id, batch)).sort((a, b) => Number(a.group_id) - Number(b.group_id));

export const PERIODS = ['1 - 2', '3 - 4', '5 - 6', '7 - 8'];
export const periodPair = (session: Code) => PERIODS[Number(session) - 1] ?? '7 - 8';
