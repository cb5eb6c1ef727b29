import type { Counselling, TransferApplication, TransferOrder } from '../../core/api/staff';
import { Code, sameCode } from '../../core/http/envelope';
import { dayText } from '../../core/ui/day';

/** Posts that are held in a subject. */
const SUBJECT_POSTS = ['7', '11', '36', '103'];
const inSubject = (designation: Code) => SUBJECT_POSTS.includes(String(designation));

/** All that an order copy is made of. */
export interface OrderSources {
  /** The teacher's application. */
  row: TransferApplication;
  /** The counselling that it belongs to. */
  entry: Counselling;
  /** What was ordered. */
  order: TransferOrder;
}

/** What the department is asked for. */
export const orderQuery = ({ row, entry }: Pick<OrderSources, 'row' | 'entry'>) => ({
  CnslId: row.Counselling,
  RcFlag: sameCode(row.District, 16) && sameCode(row.Location, 1) ? '2' : row.Location,
  type: 1,
  teacherid: row.TeacherId,
  teacher_status: 1,
  subject: inSubject(entry.DesigId) ? row.Subject : 'null',
});

/** The text of the order's heading. It is bold when it comes in a paragraph and an element of its own. */
export function headingOf(header: Code): { text: string; bold: boolean } | undefined {
  const parts = String(header ?? '').split('<');
  if (parts.length < 3) return undefined;
  const bold = parts.length > 3;
  const text = String(header).split('>')[bold ? 2 : 1];
  return { text: text?.split('<')[0] ?? '', bold };
}

/** The orders of one counselling bear the day on which they are printed, in universal time. */
export const orderDate = ({ counselling_id, FromDate }: TransferOrder): string =>
  dayText(sameCode(counselling_id, 87) ? new Date().toISOString().slice(0, 10) : FromDate, 'dd/MM/yyyy');

/** The issuing place isn't named for every location. */
export const hasPlace = ({ Location }: TransferOrder): boolean => !['3', '4'].includes(String(Location));

export const isMutual = (entry: Counselling): boolean => sameCode(entry.counsellingType, 8);

const joined = (...texts: Code[]) => texts.map((text) => text ?? '').join(', ');

/** What a transfer or a promotion says of the teacher, the old and the new place. */
export function detailsOf({ row, entry, order }: OrderSources): [label: string, value: Code][] {
  const type = String(order.counsellingType);
  const isPromotion = sameCode(entry.counsellingType, 3);
  const oldPost = `${entry.Desg ?? ''}${inSubject(order.designation) ? ` - ${order.oldSub ?? ''}` : ''}`;
  const newPost = `${entry.Desg ?? ''}${inSubject(order.new_designation) ? ` -${row.TeacherSub ?? ''}` : ''}`;
  const oldPlace = joined(order.OldSchool, order.oldUdise, order.oldBlockName, order.oldDistrictName);
  const newPlace = joined(order.NewSchl, order.NewUdise, order.NewBlockName, order.NewDistrictName);

  const lines: [shows: boolean, label: string, value: Code][] = [
    [type === '4', 'குறிப்பு எண்', '-'],
    [type !== '4', 'ஆசிரியர் ULOR எண்', row.TeacherId],
    [type !== '4', 'பெயர்', row.TchNme],
    [type !== '1' && type !== '2', 'முன்னுரிமை எண்', order.seniority_number],
    [type !== '4', 'தற்போதைய பதவி & பாடம் ', oldPost],
    [
      type !== '4',
      isPromotion ? 'தற்போது பணிபுரியும் இடம்' : 'தற்போது பணிபுரியும் பள்ளியின் பெயர், UDISE, ஒன்றியம், மாவட்டம்',
      oldPlace,
    ],
    [true, isPromotion ? 'பதவி உயர்வு வழங்கப்படும் பதவி' : 'மாறுதல் செய்யப்படும் பதவி & பாடம்', newPost],
    [true, isPromotion ? 'பதவி உயர்வு வழங்கப்படும் இடம்' : 'மாறுதல் செய்யப்படும் பள்ளியின் பெயர், UDISE, ஒன்றியம், மாவட்டம்', newPlace],
  ];
  return lines.filter(([shows]) => shows).map(([, label, value]) => [label, value]);
}

/** The two teachers of a mutual transfer, side by side. */
export const teachersOf = ({ row, entry, order }: OrderSources): [title: string, first: Code, second: Code][] => [
  ['Teacher ID', order.teacher_id, row.TransTchId],
  ['Name', order.name, row.TransTchNme],
  ['Designation', entry.Desg, entry.Desg],
  ['Subject', order.oldSub, order.oldSub],
  ['UDISE', order.NewUdise, order.oldUdise],
  [
    'School Name',
    `${order.NewSchl ?? ''}- ${order.NewDistrictName ?? ''}`,
    `${order.OldSchool ?? ''} - ${order.oldDistrictName ?? ''}`,
  ],
];

/** Who receives the order: the teacher and, in a mutual transfer, the partner. */
export function recipientsOf({ row, entry, order }: OrderSources): string[] {
  const text = (value: Code) => value ?? '';
  const places = (separator: string, ...fields: (keyof TransferOrder)[]) =>
    fields.map((field) => separator + text(order[field])).join('');
  const subject = (separator: string) => (inSubject(order.designation) ? separator + text(order.oldSub) : '');
  const post = text(entry.Desg);
  const teacher =
    `${text(order.name)} (${text(order.teacher_id)})${isMutual(entry) ? '' : ` - ${post}\u00a0`}` +
    `, ${post}${subject(' - ')}` +
    places(' - ', 'oldUdise', 'OldSchool', 'oldBlockName', 'oldEduDistrictName', 'oldDistrictName');
  if (!isMutual(entry)) return [teacher];
  const partner =
    `${text(row.TransTchNme)} (${text(row.TransTchId)}), ${post}${subject(' -')} ` +
    places('-', 'NewUdise', 'NewSchl', 'NewBlockName', 'NewEduDistrictName', 'NewDistrictName');
  return [teacher, partner];
}
