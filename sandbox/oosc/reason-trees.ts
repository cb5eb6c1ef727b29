/** Sub-reasons by code; one with types has them by the id of their row. */
type SubReasons = Record<number, string | { name: string; types: Record<number, string> }>;

const reasons: [id: number | string, name: string, SubReasons][] = [
  [1, 'Child labour', { 1: 'Works at home or for the family', 2: 'Works in a company', 3: 'Works in a shop' }],
  [2, 'Marriage', { 10: 'Married early' }],
  [3, 'Family situation', { 30: 'Looks after brothers and sisters', 31: 'Single parent' }],
  ['5', 'Academic', { 22: 'Not interested in studies', 23: 'The school sent the child away' }],
  [
    6,
    'Illness',
    {
      37: { name: 'A parent is ill', types: { 123: 'Bedridden', 124: 'Others' } },
      38: { name: 'The child is ill', types: { 134: 'Long treatment', 135: 'Others' } },
    },
  ],
  [
    9,
    'Migration',
    {
      60: {
        name: 'Migrated with the family',
        types: { 184: 'Migrated out', 185: 'Migrated in', 188: 'Moves with the season', 189: 'Others' },
      },
      88: 'Migrated to another district',
      89: 'Migrated to another block',
      90: 'Migrated to another state',
      91: 'Migrated to another country',
    },
  ],
  [
    10,
    'To be validated',
    {
      64: 'Studies in an unrecognised school',
      65: 'Studies in a play school',
      66: 'Studies in a school without a code',
      67: 'Studies in a special school',
      68: 'Listed twice',
      69: 'Moved to another address',
      70: 'Studies by correspondence',
      72: 'Below the age of school',
      73: 'Studies in a school of religion',
      74: 'Lives in a home',
      75: 'Above the age of school',
      76: 'Studies in a madrassa',
      77: 'Studies in an open school',
      78: 'Studies in another state',
      79: 'Has written the public examination',
      80: 'Studies in a college',
      81: 'Studies in an industrial training institute',
      82: 'Studies in a polytechnic',
      83: 'Studies at home',
      84: 'Studies nursing',
      85: 'Studies at a training institute for teachers',
      86: 'Moved to another state with the family',
      87: 'Studies in another country',
      92: 'Admitted to a school already',
    },
  ],
];

/** Why a child left school: a row for each leaf. Without a type it has an id of its own. */
export const dropoutReasons = reasons.flatMap(([reason_type_id, reason_type, subReasons]) =>
  Object.entries(subReasons).flatMap(([sub_reason_id, sub]) => {
    const { name, types } = typeof sub === 'string' ? { name: sub, types: { [`10${sub_reason_id}`]: '' } } : sub;
    return Object.entries(types).map(([id, subreason_type]) => ({
      id: Number(id),
      reason_type,
      reason_type_id,
      sub_reason: name,
      sub_reason_id,
      type: subreason_type && 1,
      subreason_type,
    }));
  }),
);

const migrations = ['Seasonal Migration', 'Permanently migrated'];

const neverEnrolled: [id: number, reason: string, sub_reason: string, type?: string, sub_types?: string[]][] = [
  [1, 'Family', 'Looks after brothers and sisters'],
  [2, 'Family', 'Single parent'],
  [10, 'Migration', 'Family of workers', 'Outbound (The child migrated and has gone out)', migrations],
  [12, 'Migration', 'Family of workers', 'Inbound (The Child migrated and has come in)', migrations],
  [14, 'Migration', 'Family of workers', 'Moves from place to place'],
  [15, 'Migration', 'Nomads'],
  [20, 'Health', 'Illness of the child', 'Long treatment'],
  [21, 'Health', 'Illness of the child', 'Others, please specify'],
  [22, 'Health', 'Illness of a parent'],
  [80, 'School', 'Denial of admission in School'],
  [81, 'School', 'No school nearby'],
  [90, 'TO BE VALIDATED', 'Not known'],
];

/** Why a child never went to a school: a row for each way through the tree. */
export const neverEnrolledReasons = neverEnrolled.flatMap(([id, reason, sub_reason, type = '', subTypes = ['']]) =>
  subTypes.map((sub_type, index) => ({ id: id + index, reason, sub_reason, type, sub_type })),
);
