/**
 * Builds the health questionnaire as two tables, questions and answer options, plus the eye chart
 * as an SVG. Each question names only what differs from `usual`; `questionMaster` merges the two
 * and strips the names, leaving rows that are read by position. Questions form a tree through
 * numbers: `map` holds the `controlName` of the question above, and 0 stands at the top level. The
 * `options` column lists ids from the options table, so the numbers in both lists have to stay in
 * step.
 */
type Value = string | number | null;
/**
 * The value at index i of a row belongs to the column at index i. A row may also be null, and
 * `questionMaster` puts one such row among the questions, so readers have to skip it.
 */
interface Table {
  columns: string[];
  data: (Value[] | null)[];
}

const ALL = '1,2,3,4,5,6,7,8,9,10,11,12';
/**
 * The same text as `YES_NO`, but not interchangeable: this one fills the `gender` column, while
 * `YES_NO` holds the option ids 1 and 2.
 */
const EITHER = '1,2';
const YES_NO = '1,2';

/**
 * These numbers go out in the `ques_type` column. In this list CHOICE, DROPDOWN and SEVERAL
 * questions name option ids, and the other kinds leave `options` empty.
 */
const HEADING = 0;
const CHOICE = 1;
const TEXT = 2;
const CARD = 3;
const DATE = 4;
const DROPDOWN = 5;
const SEVERAL = 6;
const PHOTO = 7;

/** What the columns hold when a question says nothing about them. */
const usual: Record<string, Value> = {
  controlName: null,
  map: 0,
  page: null,
  seq_id: 0,
  class: ALL,
  gender: EITHER,
  q_type: '',
  ques_type: CHOICE,
  options: '',
  expected: '',
  info: null,
  infoType: 0,
  required: 0,
  pattern: '',
  error_msg: '',
  disable: 0,
  hidden: 0,
  sub_heading: '',
  value: '',
};

/**
 * Any name is accepted here, so the compiler won't catch a misspelt one. Use only names that
 * `usual` has: a known name keeps its place when the two are merged, but an unknown one adds a
 * value at the end of the row that no column describes.
 */
type Question = Record<string, Value>;

/**
 * `more` is spread last, so it can add to these fields or replace them, as question 30 does with
 * `expected` and `sub_heading`.
 */
const yesNo = (controlName: number, q_type: string, more: Question = {}): Question => ({
  ...{ controlName, q_type, ques_type: CHOICE, options: YES_NO },
  ...more,
});
const card = (controlName: number, q_type: string, more: Question = {}): Question => ({
  ...{ controlName, q_type, ques_type: CARD, expected: 'TRUE', page: 4 },
  ...more,
});

/** Sub-questions of a question, in this order. */
const under = (map: number, ...questions: Question[]): Question[] =>
  questions.map((question, index) => ({ ...question, map, seq_id: index + 1 }));

/**
 * Each `controlName` must be unique, since `under` refers to it: 31 hangs under 30, which hangs
 * under 29. Changing a number means changing its `under` call too. `under` sets only `map` and
 * `seq_id`, so sub-questions keep a null page and don't take over the class of their parent; that
 * is why those of 53 get their classes one by one. Backslashes in patterns are doubled so that the
 * row holds `\d`: the one for height takes 128.5 but neither 9 nor 1285.
 */
const questions: Question[] = [
  {
    ...{ controlName: 1, page: 1, ques_type: CHOICE, options: '3,4,5', required: 1 },
    q_type: 'மாணவர் இன்று பரிசோதனைக்கு உள்ளாரா? Is the child here for the screening today?',
    info: 'Call one child at a time - Wash your hands before the next one',
    infoType: 1,
  },

  {
    ...{ controlName: 2, page: 2, ques_type: HEADING, info: 'eye-chart.svg', infoType: 3 },
    q_type: 'மூன்று மீட்டர் தூரத்தில் இருந்து படிக்கச் சொல்லவும் Let the child read from three metres away',
  },
  ...under(
    2,
    yesNo(3, 'ஒரு கண்ணாலோ இரு கண்களாலோ பார்க்க முடியவில்லை Cannot see with one eye or both'),
    yesNo(4, 'மூன்றாம் வரியைப் படிக்க முடியவில்லை Cannot read the third line'),
    yesNo(5, 'கண் சிவந்துள்ளது Red eyes'),
    yesNo(6, 'மாறுகண் Squint'),
    yesNo(66, 'கண்மணியில் வெள்ளைப் புள்ளி White spot on the pupil'),
    yesNo(8, 'கண்ணில் நீர் வடிகிறது Watering eyes'),
    yesNo(9, 'படிக்கும்போது தலைவலி Headache when reading'),
    yesNo(10, 'புத்தகத்தை மிக அருகில் வைத்துப் படிக்கிறார் Holds the book very close'),
    yesNo(11, 'மாலை வெளிச்சத்தில் பார்வை மங்குகிறது Sees badly at dusk'),
    yesNo(12, 'கண்ணாடி இப்போது போதவில்லை The glasses are no longer enough'),
    {
      ...{ controlName: 13, ques_type: DROPDOWN, options: '6,7,8', hidden: 1 },
      q_type: 'கண் மருத்துவத்திற்கு எங்கே அனுப்பப்படுகிறார்? Where is the child sent for the eyes?',
    },
  ),

  {
    ...{ controlName: 17, page: 3, ques_type: TEXT, class: '1,2,3,4,5', pattern: '\\d{1,2}(\\.\\d)?' },
    q_type: 'மேல் கை சுற்றளவு (செ.மீ) Upper arm, around (cm)',
    error_msg: 'A number of centimetres, as in 16.5',
  },
  {
    ...{ controlName: 14, page: 3, ques_type: TEXT, required: 1, pattern: '^\\d{2,3}(\\.\\d{1,2})?$' },
    q_type: 'உயரம் (செ.மீ) Height (cm)',
    error_msg: 'A number of centimetres, as in 128.5',
  },
  {
    ...{ controlName: 15, page: 3, ques_type: TEXT, required: 1, pattern: '^\\d{1,3}(\\.\\d{1,2})?$' },
    q_type: 'எடை (கி.கி) Weight (kg)',
    error_msg: 'A number of kilograms, as in 27.5',
  },
  { controlName: 16, page: 3, ques_type: TEXT, disable: 1, q_type: 'உடல் நிறை குறியீட்டெண் BMI' },

  card(18, 'தலை, முகம் Head and face'),
  ...under(
    18,
    yesNo(19, 'தலை மிகப் பெரிதாகவோ சிறிதாகவோ உள்ளது The head is very large or very small'),
    yesNo(21, 'முகம் வெளிறியுள்ளது The face is pale'),
  ),
  card(29, 'பற்கள் Teeth'),
  ...under(29, yesNo(30, 'பற்சொத்தை Cavities', { expected: '1', sub_heading: 'பல் மருத்துவம் Dentist' }), {
    controlName: 33,
    ques_type: TEXT,
    required: 1,
    value: 2,
    q_type: 'எத்தனை முறை பல் துலக்குகிறார்? Brushes how often a day?',
  }),
  ...under(
    30,
    { controlName: 31, ques_type: PHOTO, q_type: 'பற்களின் புகைப்படம் Photo of the teeth' },
    { controlName: 32, ques_type: DATE, q_type: 'மருத்துவரைப் பார்க்கும் நாள் Day of the appointment' },
  ),
  card(34, 'தோல் Skin'),
  ...under(34, yesNo(35, 'தோலில் தடிப்பு அல்லது திட்டுகள் Rash or patches', { expected: '1' })),
  ...under(35, { controlName: 37, ques_type: PHOTO, required: 1, q_type: 'தோலின் புகைப்படம் Photo of the skin' }),
  card(39, 'வளர்ச்சி, அசைவு Growth and movement'),
  ...under(
    39,
    yesNo(36, 'நடக்கும்போது தடுமாறுகிறார் Stumbles when walking'),
    yesNo(40, 'கை கால்களை அசைக்கச் சிரமப்படுகிறார் Finds it hard to move arms or legs'),
    yesNo(44, 'வலிப்பு வந்துள்ளது Has had fits'),
    yesNo(47, 'காது சரியாகக் கேட்கவில்லை Hears badly'),
    yesNo(52, 'பேச்சுத் தெளிவாக இல்லை Speaks unclearly'),
  ),
  card(53, 'மனநலம் Mind and behaviour', { class: '6,7,8,9,10,11,12' }),
  ...under(
    53,
    ...[
      yesNo(54, 'வகுப்பில் கவனம் செலுத்த முடியவில்லை Cannot keep the mind on the lesson'),
      yesNo(59, 'எப்போதும் சோகமாக உள்ளார் Always sad'),
      yesNo(60, 'நண்பர்களிடம் இருந்து விலகியிருக்கிறார் Keeps away from friends'),
      yesNo(61, 'தன்னைத் தானே காயப்படுத்திக்கொள்கிறார் Hurts himself or herself'),
    ].map((question) => ({ ...question, class: '6,7,8,9,10,11,12' })),
  ),
  yesNo(73, 'மாதவிடாய் ஒழுங்காக வருகிறதா? Are the periods regular?', { page: 4, gender: '2', class: '9,10,11,12' }),
  {
    ...{ controlName: 70, page: 4, ques_type: SEVERAL, options: '9,10,11,12' },
    q_type: 'போடாத தடுப்பூசிகள் Vaccinations that are missing',
  },
  {
    ...{ controlName: 71, page: 4, ques_type: DROPDOWN, options: '13,14,15', expected: '3', required: 1 },
    q_type: 'குடற்புழு நீக்க மாத்திரை Deworming tablet',
  },
  ...under(71, { controlName: 72, ques_type: TEXT, required: 1, q_type: 'ஏன் கொடுக்கவில்லை? Why not?' }),
  // Its pattern can't be read.
  { controlName: 74, page: 4, ques_type: TEXT, pattern: '[a-z', q_type: 'குறிப்பு Remarks' },
];

/**
 * Ids are unique, values are not: 1 is the value of the options 1, 6 and 13. `expected` in a
 * question means a value, not an id, so '3' in question 71 is 'Not given' (id 15), under which
 * question 72 asks why. Values are text for the ids 3 to 5 and numbers elsewhere, which matters to
 * a strict comparison. `questionMaster` hands out this very array, so a change to it lasts,
 * whereas question rows are built anew at each call.
 */
const options: [id: number, value: Value, label: string][] = [
  [1, 1, 'ஆம் Yes'],
  [2, 2, 'இல்லை No'],
  [3, '1', 'வரவில்லை Absent'],
  [4, '2', 'பெற்றோர் சம்மதிக்கவில்லை The parents do not agree'],
  [5, '3', 'உள்ளார் Yes, screen now'],
  [6, 1, 'ஆரம்ப சுகாதார நிலையம் Primary health centre'],
  [7, 2, 'அரசு மருத்துவமனை Government hospital'],
  [8, 3, 'பள்ளி கண் முகாம் Eye camp at the school'],
  [9, 4, 'டெட்டனஸ் Tetanus'],
  [10, 5, 'தட்டம்மை Measles'],
  [11, 6, 'போலியோ Polio'],
  [12, 7, 'மஞ்சள் காமாலை Hepatitis B'],
  [13, 1, 'இன்று கொடுக்கப்பட்டது Given today'],
  [14, 2, 'முன்பே கொடுக்கப்பட்டது Given before'],
  [15, 3, 'கொடுக்கவில்லை Not given'],
];

/** The names of the columns once, then bare rows. The department's list has its bad rows too. */
export const questionMaster = (): { questions: Table; options: Table } => ({
  questions: {
    columns: Object.keys(usual),
    data: [
      ...questions.map((question) => Object.values({ ...usual, ...question })),
      null,
      Object.values({ ...usual, controlName: 75, page: 4, class: null, q_type: 'For no class' }),
    ],
  },
  options: { columns: ['id', 'value', 'label'], data: options },
});

/**
 * Four rows of letters that shrink from size 84 to 16. Only a `viewBox` is given, so the drawing
 * scales to the place where it is shown.
 */
export const eyeChart = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 320 200">
<rect width="320" height="200" fill="#fff"/>
<g font-family="sans-serif" font-weight="700" text-anchor="middle" fill="#1d2733">
<text x="160" y="80" font-size="84">E</text><text x="160" y="130" font-size="44">F P T</text>
<text x="160" y="162" font-size="26">O Z L E D</text><text x="160" y="186" font-size="16">C T P E O F</text></g></svg>`;
