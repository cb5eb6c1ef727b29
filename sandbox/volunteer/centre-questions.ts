/*
 * Defines the questions on a centre and turns them into complete rows. A question states only what
 * is special about it, and centreQuestions fills the rest with empty values. Questions below
 * another follow it directly in the list and name it in match_sub_quest, while the upper one tells
 * their number in sub_q_count; both must be kept in step when a question is added or removed.
 * Options and scores travel as JSON texts inside the row.
 */
import type { CentreQuestion } from '../../src/app/core/api/volunteer.ts';
import { blocks, districts } from '../core/places.ts';
import { academicYear } from '../department/dates.ts';

/** What a question doesn't say is empty. */
type Plan = Partial<CentreQuestion> & Pick<CentreQuestion, 'q_id' | 'q_text' | 'q_type_id'>;

/**
 * Pairs become objects in a JSON text: choices([1, 'HVB']) gives '[{"id":1,"name":"HVB"}]'.
 * Whoever reads q_option has to parse it first.
 */
const choices = (...names: [id: number, name: string][]) => JSON.stringify(names.map(([id, name]) => ({ id, name })));
/**
 * The ids are those of the options. A score may be a number or a text, as in the first question,
 * and an option may have none: the third question scores 1 and 2, though 5, 7 and 9 can be chosen
 * too.
 */
const scores = (...pairs: [id: number, score: number | string][]) =>
  JSON.stringify(pairs.map(([id, score]) => ({ id, score })));

/** One below another: it shows at these answers, and as a rule has to be answered. */
const below = (parent: number, q_id: number, qus_subanswer: string, about: Omit<Plan, 'q_id'>): Plan => ({
  ...{ q_id, q_sub_id: q_id, match_sub_quest: parent, qus_subanswer, q_validation: 1 },
  ...about,
});

/**
 * These numbers are sent as q_type_id, so they can't be renumbered here alone. A yes-or-no
 * question has no q_option: its answers are 1 for yes and 2 for no, which is why 'Why not?' shows
 * at '2'.
 */
const YES_NO = 1;
const TEXT = 2;
/**
 * The limits of the UDISE question are both 11, which is the length of such a code and not its
 * value. The questions below it have an empty qus_subanswer, as a number offers no options to
 * name.
 */
const NUMBER = 3;
const MAIL = 4;
const LONG_TEXT = 5;
/**
 * Questions of this kind and the next carry their options in q_option. The ids may have gaps, and
 * qus_subanswer names ids and not positions: '4,7' in question 1.1 means Science and Others, which
 * stand fourth and fifth.
 */
const ONE_OF = 6;
const SOME_OF = 7;
const DATE_AND_TIME = 8;
const TIME = 9;
const PHOTO = 10;

/** What an officer answers at a centre: every kind of answer, and questions below each kind that can have them. */
const questions: Plan[] = [
  {
    q_id: 1,
    q_type_id: SOME_OF,
    q_text: 'இம்மாதம் மையத்தில் நடைபெற்ற செயல்பாடுகள் / Activities at the centre this month',
    q_validation: 1,
    q_option: choices(
      [1, 'பாடல்கள் / Songs'],
      [2, 'விளையாட்டு / Games'],
      [3, 'கதை சொல்லுதல் / Stories'],
      [4, 'அறிவியல் செயல்பாடுகள் / Science'],
      [7, 'பிற / Others'],
      [8, 'எதுவும் இல்லை / None'],
    ),
    split_score: scores([1, 2], [2, 1], [3, '1'], [4, 3], [7, 1], [8, 0]),
    sub_q_count: 1,
  },
  below(1, 1.1, '4,7', {
    q_type_id: TEXT,
    q_text: 'செயல்பாட்டின் விவரம் / Tell about it',
    q_min_valid: 3,
    q_max_valid: 60,
  }),
  {
    q_id: 2,
    q_type_id: YES_NO,
    q_text: 'கற்றல் உபகரணங்கள் பயன்படுத்தப்படுகிறதா? / Is learning material used?',
    q_validation: '1',
    split_score: scores([1, 5], [2, 0]),
    sub_q_count: '2',
  },
  below(2, 2.1, '1', {
    q_type_id: ONE_OF,
    q_text: 'எந்த உபகரணம்? / Which material?',
    q_option: choices([1, 'HVB'], [2, 'பள்ளி / The school’s'], [3, 'தன்னார்வலர் உருவாக்கியது / Made by the volunteer']),
  }),
  below(2, 2.2, '1', { q_type_id: PHOTO, q_text: 'உபகரணத்தின் புகைப்படம் / Photo of the material', q_validation: 0 }),
  {
    q_id: 3,
    q_type_id: ONE_OF,
    q_text: 'மையம் எங்கு நடைபெறுகிறது? / Where is the centre held?',
    q_validation: 1,
    q_option: choices(
      [1, 'பள்ளி / School'],
      [2, 'தன்னார்வலர் வீடு / The volunteer’s home'],
      [5, 'கோயில் / Temple'],
      [7, 'சமுதாயக் கூடம் / Community hall'],
      [9, 'பிற / Elsewhere'],
    ),
    split_score: scores([1, 3], [2, 2]),
    sub_q_count: 1,
  },
  below(3, 3.1, '2,5,7,9', { q_type_id: TEXT, q_text: 'இடத்தின் முகவரி / Its address', q_validation: 0 }),
  {
    q_id: 4,
    q_type_id: NUMBER,
    q_text: 'இணைப்புப் பள்ளியின் UDISE எண் / UDISE code of the linked school',
    q_validation: 1,
    q_min_valid: 11,
    q_max_valid: 11,
    sub_q_count: 4,
  },
  below(4, 4.1, '', { q_type_id: TEXT, q_text: 'பள்ளியின் பெயர் / Name of the school' }),
  below(4, 4.2, '', {
    q_type_id: ONE_OF,
    q_text: 'மாவட்டம் / District',
    dropdown_type: 1,
    q_option: choices(...districts.map(({ id, name }): [number, string] => [id, name])),
  }),
  below(4, 4.3, '', {
    q_type_id: ONE_OF,
    q_text: 'வட்டாரம் / Block',
    dropdown_type: '2',
    q_option: choices(...blocks.map(({ id, name }): [number, string] => [id, name])),
  }),
  below(4, 4.4, '', { q_type_id: TEXT, q_text: 'பள்ளியில் தொடர்பு கொள்ள வேண்டியவர் / Who to ask for at the school' }),
  {
    q_id: 5,
    q_type_id: NUMBER,
    q_text: 'வருகை புரிந்த மாணவர்கள் / Pupils present',
    q_validation: 1,
    q_max_valid: 3,
    split_score: scores([1, 5]),
  },
  {
    q_id: 6,
    q_type_id: MAIL,
    q_text: 'தன்னார்வலரின் மின்னஞ்சல் / E-mail of the volunteer',
    q_pattern: '[\\w.+-]+@[\\w-]+(\\.[\\w-]+)+',
  },
  {
    q_id: 7,
    q_type_id: YES_NO,
    q_text: 'பெற்றோரிடம் பேசினீர்களா? / Have you talked to parents?',
    q_validation: 1,
    sub_q_count: 2,
  },
  below(7, 7.1, '1', {
    q_type_id: SOME_OF,
    q_text: 'எவ்வாறு? / In which way?',
    q_option: choices([1, 'Whatsapp'], [2, 'தொலைபேசி / By phone'], [3, 'நேரில் / In person']),
    split_score: scores([1, 2], [2, 3], [3, 5]),
  }),
  below(7, 7.2, '2', {
    q_type_id: SOME_OF,
    q_text: 'ஏன் இல்லை? / Why not?',
    q_option: choices([1, 'நேரமின்மை / No time'], [2, 'பெற்றோர் வரவில்லை / No parents came']),
    split_score: scores([1, 0], [2, 1]),
  }),
  {
    q_id: 8,
    q_type_id: DATE_AND_TIME,
    q_text: 'அடுத்த பெற்றோர் கூட்டம் / Next meeting with the parents',
    q_validation: 0,
  },
  { q_id: 9, q_type_id: TIME, q_text: 'மையம் தொடங்கும் நேரம் / The centre opens at', q_validation: 1 },
  { q_id: 10, q_type_id: LONG_TEXT, q_text: 'கருத்துகள் / Remarks', q_min_valid: 10, q_max_valid: '300' },
  { q_id: 11, q_type_id: PHOTO, q_text: 'மையத்தின் புகைப்படம் / Photo of the centre', q_validation: 1 },
  { q_id: 12, q_type_id: TEXT, q_text: 'கல்வி ஆண்டு / School year', qusRes: academicYear.name, qus_disable: '1' },
  { q_id: 13, q_type_id: NUMBER, q_text: 'வங்கிக் கணக்கு எண் / Bank account of the centre', q_max_valid: 18 },
];

/**
 * The defaults are spread first and the question last, so whatever a question states wins:
 * q_validation is null unless given. The id comes from the place in the list, so question 1 has
 * 201, 1.1 has 202 and 2 has 203; putting a question in between moves the ids of all that follow,
 * while their q_id stays. Each call makes new rows that hold just texts, numbers and nulls, so a
 * caller can write answers into them without changing the questions.
 */
export const centreQuestions = (): CentreQuestion[] =>
  questions.map((question, index) => ({
    ...{ id: 201 + index, q_group_id: 2, q_sub_id: '', q_option: null, q_validation: null, q_min_valid: '' },
    ...{ q_max_valid: null, q_pattern: '', sub_q_count: 0, qus_subanswer: null, match_sub_quest: '' },
    ...{ dropdown_type: null, qus_disable: '', split_score: null, score: null },
    ...question,
  }));
