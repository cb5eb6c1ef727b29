import { ACCEPTED, changed, Nomination, nominationsOf, programmeNominations, toSend, UNSENT } from './nominations';

const teacher = (teacher_id: number) => ({ teacher_id, teacher_name: 'A', Designation: 'B', gender: 'F', Date: '' });
const tick = { SchlId: 7, NomProgram: '3', isNominated: true };
const untick = { ...tick, isNominated: false };
const brief = (list: readonly Nomination[]) =>
  list.map(({ TeachId, IndxID, isactive, Status }) => [TeachId, IndxID, isactive, Status]);

it('drops a new tick that is taken back, and sends one that the server knows as withdrawn', () => {
  const known = nominationsOf(
    [
      {
        teacher_id: '1',
        NomProgram: [
          { id: 50, nomination_program_type: 3 },
          { id: 51, nomination_program_type: 99 },
        ],
      },
    ],
    [teacher(1), teacher(2)],
    [{ value: '3', label: 'C' }],
    7,
  );
  expect(brief(known)).toEqual([[1, 50, 1, ACCEPTED]]);
  const ticked = changed(known, teacher(2), tick);
  expect(brief(ticked)).toEqual([...brief(known), [2, '', 1, UNSENT]]);
  expect(changed(ticked, teacher(2), untick)).toEqual(known);
  expect(brief(changed(known, teacher(1), untick))).toEqual([[1, 50, 0, UNSENT]]);
});

it('sends what was changed here with the ids of the server, and the rest as the server has it', () => {
  const own = [1, 2, 3].reduce((list, id) => changed(list, teacher(id), tick), [] as Nomination[]);
  const mixed = [own[0], { ...own[1], Status: ACCEPTED, IndxID: 60 }, { ...own[2], Status: ACCEPTED, IndxID: 61 }];
  const rows = [
    { teacher_id: '1', IndxID: 58, isactive: '0' },
    { teacher_id: '1', IndxID: 59, isactive: '1' },
    { teacher_id: '2', IndxID: 60, isactive: '0' },
  ];
  expect(brief(toSend(mixed, rows))).toEqual([
    [1, 59, 1, UNSENT],
    [2, 60, 0, ACCEPTED],
  ]);
});

it('withdraws a nomination that the server may have, and sends nothing when it has not', () => {
  const [sent] = changed([], teacher(1), tick);
  const withdrawn = changed([{ ...sent, isMaybeSent: true }], teacher(1), untick);
  expect(brief(toSend(withdrawn, [{ teacher_id: 1, IndxID: 58, isactive: 1 }]))).toEqual([[1, 58, 0, UNSENT]]);
  expect(toSend(withdrawn, [])).toEqual([]);
});

it('withdraws all that the server has of a teacher, each under its own id, and sets one again', () => {
  const row = (IndxID: number, isactive: number) => ({ teacher_id: '1', IndxID, isactive });
  const rows = [row(58, 1), row(59, '1' as unknown as number), row(60, 0)];
  const known = programmeNominations(rows.slice(0, 1), [teacher(1)], 7, '3');
  const withdrawn = changed(known, teacher(1), untick);
  expect(brief(toSend(withdrawn, rows))).toEqual([
    [1, 58, 0, UNSENT],
    [1, 59, 0, UNSENT],
  ]);
  const all = changed(programmeNominations(rows, [teacher(1)], 7, '3'), teacher(1), untick);
  expect(brief(changed(all, teacher(1), tick)).map(([, id, isactive]) => [id, isactive])).toEqual([
    [58, 1],
    [59, 0],
    [60, 0],
  ]);
});
