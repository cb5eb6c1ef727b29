import { badgesOf, mhtFacts, pmoaFacts, prescription, referredPupils } from './follow-ups';

describe('Referred pupils', () => {
  it('stand by name, as the roster has them; a stranger goes by the id', () => {
    const roster = [
      { id: 1, name: 'Valli' },
      { id: 2, name: 'anbu' },
      { id: 3, name: 'Zeenat' },
    ];
    const rows = [{ id: 2 }, { id: 3 }, { id: '1', name: 'V', pmoasta: 1 }, { id: 77 }];
    expect(referredPupils(rows, roster).map(({ name }) => name)).toEqual(['77', 'Valli', 'Zeenat', 'anbu']);
  });

  it.each([
    [{ pmoasta: '1', mhtsta: 3 }, ['PMOA normal']],
    [{ pmoasta: 2, mhtsta: '2' }, ['PMOA diagnosis', 'MHT diagnosis']],
    [{ pmoasta: 0, mhtsta: null }, ['PMOA open', 'MHT open']],
  ])('%j', (row, badges) => {
    expect(badgesOf(row).map(({ name, state }) => `${name} ${state}`)).toEqual(badges);
  });

  it('have a prescription unless their eyes are well', () => {
    expect(pmoaFacts({ health_status: 1 }).at(-1)).toEqual(['PMOA Status', 'Spectacle Needed']);
    expect(prescription({ health_status: 1, axis_left: 90 })[1]).toEqual([
      'Left Eye',
      undefined,
      undefined,
      undefined,
      90,
    ]);
    expect(prescription({ health_status: '4' })).toEqual([]);
  });

  it.each([
    [{ dgnsd_cndn: 1, act_tkn: 0, tab_presc: 'Iron' }, { 'MHT Diagnosis': 'Normal' }],
    [
      { dgnsd_cndn: 'Anaemia', act_tkn: '3', tab_presc: '', refer_to_DEIC: 'Yes' },
      { 'MHT Diagnosis': 'Anaemia', 'MHT Action Taken': 'Referred to DEIC', 'Refer by DEIC': 'Yes' },
    ],
  ])('show of %j what there is', (record, facts) => {
    expect(Object.fromEntries(mhtFacts(record).slice(3))).toEqual(facts);
  });
});
