/** Tamil as it is typed by its sound: "murugan" gives முருகன். Capitals are the other n, l and r, and long vowels. */

const PULLI = '்';
const START = '(?<![\\p{L}\\p{M}])';

/** What is typed, by its place in the word, and the consonant that it stands for. The first that fits counts. */
const CONSONANTS: [typed: string, written: string][] = [
  ['s(?:h)?r(?:i|ee|I)', 'ஸ்ரீ'],
  [`${START}(?:gn|nj|ny)`, 'ஞ்'],
  [`${START}n`, 'ந்'],
  [`${START}[td]h?`, 'த்'],
  [`${START}z(?!h)`, 'ஜ்'],
  ['nj', 'ஞ்ச்'],
  ['nr', 'ன்ற்'],
  ['n(?=[kg])', 'ங்'],
  ['n(?=c)', 'ஞ்'],
  ['n(?=[td]h)', 'ந்'],
  ['n(?=[tTdD])', 'ண்'],
  ['n', 'ன்'],
  ['N', 'ண்'],
  ['tth|ddh', 'த்த்'],
  ['[td]h', 'த்'],
  ['tr', 'ற்ற்'],
  ['[tTdD]', 'ட்'],
  ['[sS]h', 'ஷ்'],
  ['s(?=[aeiouAEIOU])|ch?|C', 'ச்'],
  ['[sS]', 'ஸ்'],
  ['[jJ]', 'ஜ்'],
  ['[kKgG]h?', 'க்'],
  ['[pPbB]h?', 'ப்'],
  ['[mM]', 'ம்'],
  ['[yY]', 'ய்'],
  ['r', 'ர்'],
  ['R', 'ற்'],
  ['l', 'ல்'],
  ['L', 'ள்'],
  ['zh?|Z', 'ழ்'],
  ['[vwVW]', 'வ்'],
  ['[hH]', 'ஹ்'],
  ['[fF]', 'ஃப்'],
  ['[xX]', 'க்ஸ்'],
  ['[qQ]', 'ஃ'],
];

/** What is typed, the vowel by itself, and its sign on a consonant. */
const VOWELS: [typed: string, alone: string, sign: string][] = [
  ['aa|A', 'ஆ', 'ா'],
  ['ai', 'ஐ', 'ை'],
  ['au|ou|ow(?=[^aeiouAEIOU])', 'ஔ', 'ௌ'],
  ['ae|ea|E', 'ஏ', 'ே'],
  ['ee|ii|I', 'ஈ', 'ீ'],
  ['oo|uu|U', 'ஊ', 'ூ'],
  ['oa|O', 'ஓ', 'ோ'],
  ['a', 'அ', ''],
  ['i|(?<=[^aeiouAEIOUyY\\P{L}])y(?!\\p{L})', 'இ', 'ி'], // the last letter of "Mary"
  ['u', 'உ', 'ு'],
  ['e', 'எ', 'ெ'],
  ['o', 'ஒ', 'ொ'],
];

/** Names begin with a capital, which says nothing about their sound. */
const CAPITAL = new RegExp(`${START}[A-Z]`, 'gu');

const RULES = [...VOWELS, ...CONSONANTS];
const TYPED = new RegExp(RULES.map(([typed]) => `(${typed})`).join('|'), 'gu');
const ALONE = new RegExp(`${PULLI}?[${VOWELS.map(([, alone]) => alone).join('')}]`, 'g');
const CONSONANT = /[க-ஹ]/;
const TAMIL = /[\u0b80-\u0bff]/;
/** After these a vowel follows with a v between, after others with a y. */
const ROUND = /[உஊஒஓஔ]|[\u0bc1\u0bc2\u0bca-\u0bcc]/;

/** Writes in Tamil what was typed of a word in Latin letters. What is Tamil already stays, and is gone on from. */
export function toTamil(word: string): string {
  const named = word.replace(CAPITAL, (letter) => letter.toLowerCase());
  const letters = named.replace(TYPED, (typed, ...groups) => RULES[groups.findIndex((group) => group === typed)][1]);
  return letters.replace(ALONE, (vowel, at: number) => {
    const before = letters.charAt(at - 1);
    const sign = VOWELS.find(([, alone]) => vowel.endsWith(alone))![2];
    if (vowel.startsWith(PULLI) || CONSONANT.test(before)) return sign;
    if (!TAMIL.test(before)) return vowel;
    return (ROUND.test(before) ? 'வ' : 'ய') + sign;
  });
}
