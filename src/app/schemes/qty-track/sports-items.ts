import type { AssignedEquipment, EquipmentReceipt, EquipmentReceiptSave } from '../../core/api/schemes';
import { RowRules } from '../../core/http/edited-record';
import { Code, sameCode } from '../../core/http/envelope';

export interface SportsItem {
  /** Among the items. */
  place: number;
  itemName: string;
  received: boolean;
  recQty: string;
  defecQty: string;
  indexId: Code;
  /** How many were assigned to the school. */
  quantity: number;
  /** By the user, since the page was opened. */
  isChanged?: boolean;
}

/**
 * The items assigned, with what the school has answered before, whatever its order. Those of one name are told apart by
 * their id, or else stand in the same order.
 */
export function sportsItems(
  assigned: readonly AssignedEquipment[],
  saved: readonly Partial<EquipmentReceipt>[],
): SportsItem[] {
  const items = assigned.filter((row) => row.equip_list);
  const named = (row: AssignedEquipment) => saved.filter((own) => own.itemName === row.equip_list);
  const byId = (row: AssignedEquipment) => named(row).find((own) => sameCode(own.indexId, row.indexId));
  const taken = new Set(items.map(byId));
  return items.map((row, place) => {
    const own = byId(row) ?? named(row).find((other) => !taken.has(other));
    taken.add(own);
    return {
      place,
      itemName: row.equip_list!,
      received: sameCode(own?.stockRecYn, 1),
      recQty: String(own?.recQty ?? 0),
      defecQty: String(own?.defecQty ?? 0),
      indexId: own?.indexId ?? row.indexId,
      quantity: Number(row.quantity) || 0,
    };
  });
}

export const ITEM_RULES: RowRules<SportsItem> = {
  id: ({ place }) => place,
  value: ({ received, recQty, defecQty }) => [received, Number(recQty), Number(defecQty)],
  isChanged: ({ isChanged }) => !!isChanged,
  over: (own, { indexId }) => ({ ...own, indexId }),
};

/** What is wrong with a number, as it stands below its field. */
export function problemOf(text: string, least = 0): string {
  if (!/^[0-9]*$/.test(text)) return 'Number only allowed';
  if (text === '') return 'required';
  return Number(text) < least ? `minimum enter ${least}` : '';
}

export const isFilled = ({ received, recQty, defecQty }: SportsItem) =>
  !received || (!problemOf(recQty, 1) && !problemOf(defecQty));

type Judged = { changes: Partial<SportsItem>; hint: string } | undefined;

/** After the received quantity has changed. */
export function judgeReceived({ recQty, defecQty, quantity }: SportsItem): Judged {
  if (Number(recQty) < Number(defecQty)) {
    return {
      changes: { defecQty: '' },
      hint: 'Please enter a value which is equal to or grater than the received quantity',
    };
  }
  if (!(Number(recQty) > quantity)) return undefined;
  return {
    changes: { recQty: '' },
    hint: `The assigned quantity is ${quantity}. Please enter a value lesser than or equal to ${quantity}`,
  };
}

/** After the number of defective ones has changed. */
export function judgeDefective({ recQty, defecQty }: SportsItem): Judged {
  const changes = { defecQty: '' };
  if (Number(recQty) <= 0) return { changes, hint: 'Please enter the number of received quantity' };
  if (!(Number(defecQty) > Number(recQty))) return undefined;
  return { changes, hint: 'Please enter a value which is equal to or lesser than the received quantity' };
}

export const sportsRecord = (
  { received, quantity, ...item }: Omit<SportsItem, 'place'>,
  SchlId: Code,
): EquipmentReceiptSave => ({
  itemName: item.itemName,
  stockRecYn: received ? 1 : 2,
  recQty: item.recQty,
  defecQty: item.defecQty,
  indexId: item.indexId,
  quantity,
  SchlId,
  toBeDeliv: quantity - (Math.trunc(Number(item.recQty)) || 0),
});
