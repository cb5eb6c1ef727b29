/** A pupil's line on an answer sheet: the number, and a letter for each question. */
export interface SheetLine {
  number: string;
  alphabets: string;
}

/** What the recognition takes for the three signs that count: Y for a right answer, N for a wrong one, and the zero. */
const MISREAD = {
  // also a Cyrillic U and a katakana SO
  Y: '>V\u0423\u30BD',
  // also katakana MA, the Hangul syllables SI and JI, Greek lamda and iota, a Devanagari 5, Arabic 1 and 7, a Khmer sign
  N: 'MXWZIL|~\u30DE\uC2DC\uC9C0\u039B\u0399\u096B\u0661\u0667\u17D4',
  0: '\u00B0',
};
const MEANT = new Map(Object.entries(MISREAD).flatMap(([sign, read]) => [...read].map((letter) => [letter, sign])));

const MOST = 10;
/** With fewer lines the photo is not clear enough. */
export const FEWEST = 6;

/** The text of a photo with the signs that were meant. */
const formatData = (text: string): string =>
  [...text.toUpperCase().replace(/[\r\n]/g, '')].map((letter) => MEANT.get(letter) ?? letter).join('');

/** The pupils' lines, which begin after the heading "Q1 Q2 … Q10". */
export function getAlignedData(text: string): SheetLine[] {
  const [, lines = ''] = formatData(text).split('Q10');
  const runs = splitNumberAlphabets(lines.replace(/\s/g, ''));
  const pairs = runs.flatMap((run, place) => (place % 2 ? [[runs[place - 1], run]] : []));
  return pairs.slice(0, MOST).map((pair) => {
    const [number, alphabets] = /\d/.test(pair[0]) ? pair : pair.reverse();
    return { number: number.slice(0, 10), alphabets: alphabets.slice(0, 10) };
  });
}

/** "123YN4N" as "123", "YN", "4", "N". */
const splitNumberAlphabets = (text: string): string[] => text.match(/[0-9]+|[^0-9]+/g) ?? [];
