import { detailsOf, TransferSources } from './transfer-details';

const lines = (application: Record<string, unknown>, sources: Partial<TransferSources> = {}) =>
  detailsOf({ application, counselling: 120, designation: 36, category: 5, ...sources });
const valueOf = (label: string, ...from: Parameters<typeof lines>) =>
  lines(...from).find((line) => line.label.includes(label))?.value;

const corporation = { CnsType: 2, Directorate: 4 };
const BLOCK = 'தற்போதைய வட்டாரத்தில் (BLOCK LEVEL)';
const POSTING = 'முதுகலை  பட்டதாரி ஆசிரியராக';
const FIRST_POST = 'முதன் முதலில் பணியில் சேர்ந்த பதவி:';
const UNION = 'முதன் முதலில் பணியில் சேர்ந்த ஒன்றியம்:';
const TAKEN_UP = 'பணியேற்ற நாள்:';
const DISTANCE = 'தூரம்(கி.மீ)';

it.each([
  ['a transfer', { CnsType: 2 }, {}, 16, [TAKEN_UP], [BLOCK, FIRST_POST, UNION]],
  ['one from a middle school', { CnsType: 2 }, { category: '3' }, 21, [TAKEN_UP, FIRST_POST, UNION], [BLOCK]],
  [
    'one within the city corporation',
    corporation,
    { category: 3 },
    18,
    ['தற்போது பணிபுரியும் VMQ பள்ளியில் பணியேற்ற நாள்:', `VMQயில் ${FIRST_POST}`],
    [BLOCK, UNION, POSTING],
  ],
  [
    'its block-level counselling',
    corporation,
    { category: 3, counselling: '115' },
    19,
    [POSTING, 'Date of Regularisation', BLOCK, FIRST_POST],
    [TAKEN_UP, UNION, 'VMQ', 'பட்டதாரி ஆசிரியராக பணியில்'],
  ],
  [
    'a transfer to another department',
    { CnsType: '9', PriorityClaimed: 6, DscSts: 1 },
    { category: 2 },
    22,
    ['மேலாண்மை', 'ஒழுங்கு நடவடிக்கையின் விவரங்கள்', 'பணிச்சான்று', TAKEN_UP],
    [FIRST_POST, UNION, DISTANCE],
  ],
])('%s shows its lines', (_, application, sources, count, shown, hidden) => {
  const labels = lines(application, sources).map(({ label }) => label);
  const missing = (part: string) => !labels.some((label) => label.includes(part));
  expect(shown.filter(missing)).toEqual([]);
  expect(hidden.filter(missing)).toEqual(hidden);
  expect(labels.length).toBe(count);
});

it.each([
  [{ HmApproveStatus: 0 }, 'Approval Pending'],
  [{ HmApproveStatus: '3' }, 'Approved by BEO'],
  [{ HmApproveStatus: 4, Directorate: '4' }, 'Rejected by AEO (Kindly reapply the form)'],
  [{ HmApproveStatus: 7 }, 'Approved by CEO'],
  [{ HmApproveStatus: 8, CnsType: 9 }, 'Rejected (Kindly reapply the form)'],
  [{ HmApproveStatus: 9 }, undefined],
  [{ HmApproveStatus: '' }, undefined],
])('The status %j reads %j', (application, status) => {
  expect(valueOf('Status :', application)).toBe(status);
});

it('Codes are shown by their names, as far as the lists have come', () => {
  const panels = [
    { value: '16', label: 'General' },
    { value: '5', label: 'Kannada' },
  ];
  expect(valueOf('பயிற்றுமொழி வகை', { PanelType: 16 }, { panels })).toBe('General');
  expect(valueOf('பயிற்றுமொழி வகை', { PanelType: '' }, { panels })).toBeUndefined();
  expect(valueOf('பயிற்றுமொழி வகை', { PanelType: 16 })).toBeUndefined();
  expect(valueOf('மாறுதல் முன்னுரிமை:', { PriorityClaimed: 7 })).toBeUndefined();
  expect(lines({ PriorityClaimed: 9 }).some(({ kind }) => kind === 'document')).toBe(false);
});
