import { getAlignedData } from './sheet-text';

const HEADING = 'Name of school\nQ1 Q2 Q3 Q4 Q5 Q6 Q7 Q8 Q9 Q10\n';
const numbers = (count: number) => Array.from({ length: count }, (_, place) => String(4101000070 + place));
const sheet = (count: number) => HEADING + numbers(count).join(' YYNYYYNYYY\n') + ' YYNYYYNYYY';

describe('The text of an answer sheet', () => {
  it('has a line for each pupil, ten at most', () => {
    expect(getAlignedData(sheet(6))).toEqual(numbers(6).map((number) => ({ number, alphabets: 'YYNYYYNYYY' })));
    expect(getAlignedData(sheet(12))).toHaveLength(10);
  });

  it.each([
    ['y>VvУуソ', 'YYYYYYY'],
    ['nMmXwzil|~', 'NNNNNNNNNN'],
    ['マ시५។지ΛΙι١٧', 'NNNNNNNNNN'],
  ])('reads "%s" as %s', (read, meant) => {
    expect(getAlignedData(`Q10 41°1°°°°7° ${read}`)).toEqual([{ number: '4101000070', alphabets: meant }]);
  });

  it.each([
    ['with spaces and line breaks anywhere', 'Q10 41010\n00070 Y N\nY', [['4101000070', 'YNY']]],
    ['with too long a number and too many letters', 'Q10 41010000701 YYYYYYYYYYN', [['4101000070', 'YYYYYYYYYY']]],
    ['that begin with the letters', 'Q10 YN 4101000070 NY 4101000071', [['4101000070', 'YN'], ['4101000071', 'NY']]], // prettier-ignore
    ['without a partner left out', 'Q10 4101000070 YN 4101000071', [['4101000070', 'YN']]],
    ['up to the next sheet', 'Q10 4101000070 YN Q10 4101000071 NY', [['4101000070', 'YN']]],
    ['not without the heading', '4101000070 YN', []],
  ])('has lines %s', (_, text, lines) => {
    expect(getAlignedData(text)).toEqual(lines.map(([number, alphabets]) => ({ number, alphabets })));
  });
});
