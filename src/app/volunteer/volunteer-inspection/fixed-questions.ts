import { FixedVisitQuestion, FixedVisitSubQuestion } from '../../core/api/volunteer';

export const KIND = { yesNo: 1, number: 2, text: 3, oneOf: 5, photo: 6, someOf: 7 };

export const YES = 'ஆம்';
export const NO = 'இல்லை';

const question = (
  qid: number,
  id: number,
  text: string,
  more: Partial<FixedVisitQuestion> = {},
): FixedVisitQuestion => ({
  id,
  qid,
  question: text,
  type: KIND.yesNo,
  options: null,
  result: null,
  subquestions: null,
  min_result: null,
  validation: ['required', ''],
  ...more,
});

const WHICH_MATERIAL: FixedVisitSubQuestion = {
  id: 3,
  qid: '2.1',
  question: 'கற்றல் உபகரணம் விவரம்',
  type: KIND.someOf,
  condition: YES,
  options: ['HVB TLM', 'பள்ளியின் TLM', 'தன்னார்வலர் உருவாக்கிய TLM', 'பிற TLM'],
};

/** Sent as they stand here, blanks included. */
export const FIXED_QUESTIONS: readonly FixedVisitQuestion[] = [
  question(1, 1, 'பார்வையின் போது நடைபெற்ற கற்றல் செயல்பாடு', {
    type: KIND.oneOf,
    options: ['மனமகிழ் செயல்பாடுகள்- பாட்டு, விளையாட்டு ', 'தமிழ்', 'ஆங்கிலம்', 'கணிதம்', 'EVS', 'சமூக அறிவியல்', 'அறிவியல்'],
  }),
  question(2, 2, 'கற்றல் உபகரணம் பயன்படுத்தப்பட்டதா?', { subquestions: [WHICH_MATERIAL] }),
  question(3, 4, 'மையத்தில்  மாணவர்களின்  தனித்திறன்  செயல்பாடுகள்  நடைபெறுகிறதா?'),
  question(4, 5, 'பள்ளி மேலாண்மை குழு மையத்தை  பார்வையிடுகிறதா?'),
  question(5, 6, 'தன்னார்வலர் - பெற்றோர்  whatsapp குழு  உருவாக்கப்பட்டுள்ளதா?'),
  question(6, 7, 'தன்னார்வலர் - பெற்றோர் நேரடி  சந்திப்பு  நடைபெறுகிறதா?'),
  question(7, 8, 'மையத்தில்  விழாக்கள் கொண்டாடப்படுகிறதா?'),
  question(8, 9, 'இம்மாத்திற்கான  கையேடு  வழங்கப்பட்டுள்ளதா?'),
  question(9, 10, 'HVB - TLM வழங்கப்பட்டுள்ளதா?'),
  question(10, 11, 'இணைப்பு பள்ளியிலிருந்து English kit வழங்கப்பட்டுள்ளதா?'),
  question(11, 12, ' இணைப்பு பள்ளியிலிருந்து Maths kit வழங்கப்பட்டுள்ளதா?'),
  question(12, 13, ' இணைப்பு பள்ளியிலிருந்து Science kit வழங்கப்பட்டுள்ளதா?'),
  question(13, 14, 'இணைப்பு பள்ளியிலிருந்து Brovanel நூல்கள் வழங்கப்பட்டுள்ளனவா?'),
  question(14, 15, 'சென்ற மாதத்திற்கான  ஊக்கத்தொகை  வழங்கப்பட்டுள்ளதா?'),
  question(15, 16, 'மையத்தின் புகைப்படம் எடுத்து பதிவேற்றம் செய்யவும்', { type: KIND.photo }),
];
