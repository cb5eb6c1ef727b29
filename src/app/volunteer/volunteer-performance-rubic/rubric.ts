/*
 * Holds the questions, choices and scores of the evaluation and the pure functions that convert
 * between three shapes: the volunteer's answers, the teacher's marks and the server's record.
 * selfReport names the answers, demanded derives from them which marks are due, and savedMarks and
 * initiativesOf turn a stored record into editable values. verification goes the other way and
 * builds the record to send. givenTo brings stored and outgoing records to one form for
 * comparison. An empty text stands for "not given yet" throughout, since 0 can be a real score.
 */
import { MappedVolunteer, MonthRatings, VolunteerVerification } from '../../core/api/volunteer';
import { Position } from '../../core/device/position.service';
import { Code, rowsWithin, sameCode } from '../../core/http/envelope';
import { monthRatings } from '../volunteer-image/month-ratings';

/** What volunteers may have taken part in. */
const INITIATIVES = [
  { value: 1, label: 'Orvane', score: 4 },
  { value: 2, label: 'Dravenmor', score: 5 },
  { value: 3, label: 'Quillastra', score: 1 },
  { value: 4, label: 'Belvintor ', score: 5 },
  { value: 5, label: 'Tessamir', score: 1 },
  { value: 6, label: 'Lumero Draskel', score: 1 },
  { value: 7, label: 'Yarrowen', score: 3 },
  { value: 8, label: 'எதுவும் இல்லை', score: 0 },
];

/** How often a volunteer was at the school's management meetings. */
export const MEETINGS = [
  { value: 1, label: '8 meetings attended', score: '5' },
  { value: 2, label: '6-7 meetings attended', score: '4' },
  { value: 3, label: '4-5 meetings attended', score: '3' },
  { value: 4, label: '2-3 meetings attended', score: '2' },
  { value: 5, label: '1 meeting attended', score: '1' },
  { value: 6, label: 'No meeting attended', score: '0' },
];

/** Ways of talking to parents. The first two leave a screenshot. */
export const WAYS = [
  { value: '1', label: 'Whatsapp' },
  { value: '2', label: 'Telegram' },
  { value: '3', label: 'நேரில் சந்தித்து' },
];

/**
 * Both verdicts are above 0, so a plain truth test can tell a decided verdict from an open one.
 */
export const REJECTED = 1;
export const ACCEPTED = 2;

/** What the volunteer has answered, by the number of the question. */
const ANSWERS = {
  1: 'initiate_have_participate',
  3: 'students_spark_curiosity',
  3.1: 'upd_plc_mention_photo1',
  3.2: 'upd_plc_mention_purpose1',
  3.3: 'upd_plc_mention_photo2',
  3.4: 'upd_plc_mention_purpose2',
  3.5: 'upd_plc_mention_photo3',
  3.6: 'upd_plc_mention_purpose3',
  4: 'tlm_improve_stud',
  4.1: 'tlm_photo1',
  4.2: 'purpose1',
  4.3: 'child_tlm_uploaded1',
  4.4: 'tlm_photo2',
  4.5: 'purpose2',
  4.6: 'child_tlm_uploaded2',
  4.7: 'tlm_photo3',
  4.8: 'purpose3',
  4.9: 'child_tlm_uploaded3',
  5: 'ac_year',
  6: 'school_manage_committe_meet',
  6.1: 'upld_scrnshot_photo',
  7: 'stud_learning_status',
  7.1: 'did_you_talk_them',
  '7.1.1': 'stud_lrn_sts_parents',
} as const;

/** Older ones lack some fields. */
type Saved = Partial<VolunteerVerification>;

type AnswerName = (typeof ANSWERS)[keyof typeof ANSWERS];
/**
 * A question that was not answered has no key, or an empty text where the answer was null.
 */
export type SelfReport = Partial<Record<AnswerName, string>>;

/** Something that the volunteer has shown with photos, to be given 0 to 5 points. */
export interface Claim {
  /**
   * Counts the claims and not the answers: claim 3.2 takes its photo from answer 3.3, and claim
   * 4.2 from answer 4.4. The ending '.1' makes a claim the first of its kind.
   */
  number: string;
  caption: string;
  photo: AnswerName;
  purpose: AnswerName;
  /** Children who learn with it. */
  children?: AnswerName;
  mark: ScoreName;
}

/**
 * The marks given as 0 to 5 points. POINTS must list the same names, or a saved 0 would be read as
 * missing.
 */
type ScoreName = 'ques6' | 'ques9' | 'ques12' | 'ques16' | 'ques20' | 'ques24' | 'ques29';

/** Each with the question that a "yes" to begins it. */
export const CLAIMS: readonly { answer: AnswerName; question: string; intro: string; claims: readonly Claim[] }[] = [
  {
    answer: 'students_spark_curiosity',
    question:
      '3. படைப்பாற்றல் மற்றும் ஆர்வத்தை தூண்டும் வகையில் மாணவர்களை வேறு இடங்களுக்கு அழைத்துச் சென்றுள்ளீர்களா? (உதா. நூலகம், மற்றவை..,)',
    intro: 'அவ்வாறு மாணவர்களை அழைத்துச் சென்ற 3 இடங்களின் புகைப்படங்களை பதிவேற்றி, அங்கு சென்றதற்கான நோக்கத்தை குறிப்பிடவும்.',
    claims: [
      {
        number: '3.1',
        caption: 'இடம் 1-ற்க்கான புகைப்படம்',
        photo: 'upd_plc_mention_photo1',
        purpose: 'upd_plc_mention_purpose1',
        mark: 'ques6',
      },
      {
        number: '3.2',
        caption: 'இடம் 2-ற்க்கான புகைப்படம்',
        photo: 'upd_plc_mention_photo2',
        purpose: 'upd_plc_mention_purpose2',
        mark: 'ques9',
      },
      {
        number: '3.3',
        caption: 'இடம் 3-ற்க்கான புகைப்படம்',
        photo: 'upd_plc_mention_photo3',
        purpose: 'upd_plc_mention_purpose3',
        mark: 'ques12',
      },
    ],
  },
  {
    answer: 'tlm_improve_stud',
    question: '4. மாணவர்களின் கற்றல் திறனை மேம்படுத்துவதற்காக கற்றல் கற்பித்தல் உபகரணங்களை(TLM) உருவாக்கியுள்ளீர்களா?.',
    intro:
      'ஆம் எனில், ஏதேனும் 3 கற்றல் கற்பித்தல் உபகரணங்களின் (TLM) புகைப்படத்தை பதிவேற்றம் செய்து, அதன் நோக்கம் மற்றும் அந்த கற்றல் கற்பித்தல் உபகரணங்களின் (TLM) வழியே குழந்தைகள் கற்கும் புகைப்படத்தை பதிவேற்றவும்.',
    claims: [
      {
        number: '4.1',
        caption: 'TLM புகைப்படம் - 1',
        photo: 'tlm_photo1',
        purpose: 'purpose1',
        children: 'child_tlm_uploaded1',
        mark: 'ques16',
      },
      {
        number: '4.2',
        caption: 'TLM புகைப்படம் - 2',
        photo: 'tlm_photo2',
        purpose: 'purpose2',
        children: 'child_tlm_uploaded2',
        mark: 'ques20',
      },
      {
        number: '4.3',
        caption: 'TLM புகைப்படம் - 3',
        photo: 'tlm_photo3',
        purpose: 'purpose3',
        children: 'child_tlm_uploaded3',
        mark: 'ques24',
      },
    ],
  },
];

/** What the teacher gives, with the name under which the server keeps it. */
const SAVED_AS = {
  ques6: 'upload_score1',
  ques9: 'upload_score2',
  ques12: 'upload_score3',
  ques16: 'tlm1_score',
  ques20: 'tlm2_score',
  ques24: 'tlm3_score',
  ac_year_verify: 'ac_year_verify',
  ques29: 'upld_scrnshot_photo_score',
  ques32: 'did_you_talk_them_verify',
  ques34: 'stud_lrn_sts_parnts_verify',
  volun_overall_performance: 'volun_overall_performance_score',
} as const;

export type MarkName = keyof typeof SAVED_AS;
/**
 * The teacher's marks under their question names, together with the months under the names that
 * the server uses too.
 */
export type Marks = Record<MarkName, Code> & MonthRatings;

const NAMES = Object.keys(SAVED_AS) as MarkName[];
/**
 * Only these month fields are demanded. The scores that go with them are not, so a missing one is
 * read as 0 and does not block saving.
 */
const MONTHS = ['volu_res_attd_jan', 'volu_res_attd_feb', 'volu_res_attd_mar'] as const;
/** Where 0 is a mark as good as others. */
const POINTS: readonly MarkName[] = ['ques6', 'ques9', 'ques12', 'ques16', 'ques20', 'ques24', 'ques29'];

/**
 * Starts with empty texts and not with 0, which isEmpty would take for a mark that was given.
 */
export const noMarks = (): Marks => ({
  ...(Object.fromEntries(NAMES.map((name) => [name, ''])) as Record<MarkName, Code>),
  ...monthRatings(),
});

export const isYes = (answer: Code) => sameCode(answer, 1);
/**
 * Null and undefined give an empty list and blank parts are dropped, but the rest keep their
 * spaces: '3, 2' gives '3' and ' 2'. Callers trim where it matters.
 */
export const partsOf = (list: Code) =>
  String(list ?? '')
    .split(',')
    .filter((part) => part.trim());

/** Question numbers arrive as numbers and as texts. */
export function selfReport(answers: MappedVolunteer['VolunResponse']): SelfReport {
  const names: Record<string, AnswerName> = ANSWERS;
  // 3.1 and '3.1' both become '3.1'. An id with two dots is no number, so '7.1.1' is kept as
  // trimmed text.
  const numberOf = (id: Code) => (isNaN(Number(id)) ? String(id).trim() : String(Number(id)));
  return Object.fromEntries(
    rowsWithin(answers).flatMap(({ q_id, volun_response }) => {
      const name = names[numberOf(q_id)];
      // Unknown questions are left out. If a question comes twice, the later row wins.
      return name ? [[name, String(volun_response ?? '')]] : [];
    }),
  );
}

/**
 * For a material, a photo of the children learning with it is enough.
 */
const hasPhoto = (report: SelfReport, { photo, children }: Claim) =>
  !!(report[photo] || (children && report[children]));
const isFirst = ({ number }: Claim) => number.endsWith('.1');

/** The first of a kind always shows, the others with a photo. */
export const isShown = (report: SelfReport, claim: Claim) => isFirst(claim) || hasPhoto(report, claim);

/** Parents who were written to: there is a screenshot of it. */
export const hasScreenshot = (report: SelfReport) =>
  isYes(report.stud_learning_status) &&
  partsOf(report.did_you_talk_them).some((way) => ['1', '2'].includes(way.trim()));

/** What the teacher must give, as far as it shows. */
export function demanded(report: SelfReport): readonly (keyof Marks)[] {
  // A "no" to the question takes its claims out, even if photos for them were sent.
  const claims = CLAIMS.filter(({ answer }) => isYes(report[answer])).flatMap(({ claims }) => claims);
  // The first claim shows even without a photo, so it is due only if its own photo is there. With
  // answers 4.3 and 4.6 alone, both photos of children, ques16 is not due but ques20 is.
  const withPhotos = claims.filter((claim) => (isFirst(claim) ? report[claim.photo] : hasPhoto(report, claim)));
  return [
    ...MONTHS,
    ...withPhotos.map(({ mark }) => mark),
    'ac_year_verify',
    ...(isYes(report.school_manage_committe_meet) ? (['ques29'] as const) : []),
    ...(isYes(report.stud_learning_status) ? (['ques32'] as const) : []),
    ...(hasScreenshot(report) ? (['ques34'] as const) : []),
    'volun_overall_performance',
  ];
}

/**
 * Not a plain truth test, which would also take 0 points for a gap.
 */
export const isEmpty = (mark: Code) => mark === '' || mark === null || mark === undefined;

/** The teacher's marks of a verification that the server has, as numbers. What it lacks is still to be given. */
export function savedMarks(saved: Saved, report: SelfReport): Marks {
  // Which gaps matter depends on the answers, so the same saved record can leave different marks
  // open for another report.
  const must = demanded(report);
  const mark = (name: keyof Marks, value: Code) => {
    // Outside POINTS a 0 is no valid choice: '0' for ques6 stays 0, but '0' for ac_year_verify
    // counts as missing.
    const isMissing = isEmpty(value) || (!Number(value) && !POINTS.includes(name as MarkName));
    // A gap that is due stays open as an empty text; one that is not due becomes 0, as does a text
    // that is no number.
    return isMissing && must.includes(name) ? '' : Number(value) || 0;
  };
  // The keys of an empty rating serve as the list of month fields, which keeps this in step with
  // monthRatings.
  const months = Object.keys(monthRatings()) as (keyof MonthRatings)[];
  return Object.fromEntries([
    ...NAMES.map((name) => [name, mark(name, saved[SAVED_AS[name]])]),
    ...months.map((name) => [name, mark(name, saved[name])]),
  ]);
}

export interface Initiative {
  label: string;
  score: number;
  /**
   * REJECTED, ACCEPTED, or an empty text while the teacher has not decided.
   */
  verdict: Code;
}

/** Those that the volunteer has named, with the saved verdicts. */
export function initiativesOf(report: SelfReport, saved?: Saved): readonly Initiative[] {
  const values = partsOf(report.initiate_have_participate).map(Number);
  // Trimmed on both sides of the comparison, because a label such as 'Belvintor ' ends in a space
  // that storage may not keep. Labels must stay free of commas, which separate them in the record.
  const labels = partsOf(saved?.initiate_have_participate).map((label) => label.trim());
  // Split without dropping blanks: in '2,,1' the empty middle must keep its place, or the last
  // verdict would move to the wrong initiative.
  const verdicts = String(saved?.initiate_have_participate_verify ?? '').split(',');
  // The rows follow the order of INITIATIVES, whatever order the volunteer answered in, and
  // unknown numbers fall out.
  return INITIATIVES.filter(({ value }) => values.includes(value)).map(({ label, score }, index) => {
    // Saved labels decide the place, so verdicts still fit if the volunteer's choice has changed
    // since. Records without labels go by position.
    const place = labels.length ? labels.indexOf(label.trim()) : index;
    // A label that was not saved has place -1, which reads undefined, becomes NaN and ends as an
    // empty text.
    return { label, score, verdict: Number(verdicts[place]) || '' };
  });
}

/**
 * The status alone is not enough: without a stored row the evaluation stays open.
 */
export const isCompleted = ({ Tc_Status, TcVerifyGet }: MappedVolunteer) =>
  sameCode(Tc_Status, 2) && !!rowsWithin(TcVerifyGet).length;
export const savedOf = ({ TcVerifyGet }: MappedVolunteer): Saved | undefined => rowsWithin(TcVerifyGet)[0];

/** What the teacher has given of all that counts; `saved` may be only on its way. */
export function givenTo(volunteer: MappedVolunteer, saved = savedOf(volunteer)) {
  const report = selfReport(volunteer.VolunResponse);
  // Passing both kinds of record through the same two readers makes '4' equal to 4 and null equal
  // to an empty text. Position, teacher and id are not part of the comparison. Without a record
  // the result is undefined.
  return saved && [savedMarks(saved, report), initiativesOf(report, saved)];
}

/** A second tap on the last star takes it away. */
export const starsAfter = (stars: Code, tapped: number): Code => (Number(stars) === tapped ? tapped - 1 || '' : tapped);

interface Context {
  id: Code;
  volunteer: Code;
  teacher: Code;
  position?: Position;
}

/**
 * Fields left undefined vanish when the record is turned into JSON, so the position is absent if
 * none is known.
 */
export function verification(
  marks: Marks,
  initiatives: readonly Initiative[],
  { id, volunteer, teacher, position }: Context,
): VolunteerVerification {
  // A strict comparison, which relies on verdicts being numbers; initiativesOf converts the saved
  // texts for that reason.
  const accepted = initiatives.filter(({ verdict }) => verdict === ACCEPTED);
  // With no initiatives the fields are left out instead of being sent as empty texts.
  const joined = (values: readonly Code[]) => (values.length ? values.join() : undefined);
  const verdictScore = (verdict: Code) => (sameCode(verdict, REJECTED) ? '0' : '2');
  // Labels and verdicts are joined in the same order, which initiativesOf needs to pair them
  // again. Scores are worked out here and not taken from the marks: an ac_year_verify of 2 finds
  // '4' in MEETINGS, and a ques32 of 1 gives '0' while 2 gives '2'.
  return {
    id: id ?? '',
    volunteer_id: volunteer,
    ...monthsOf(marks),
    initiate_have_participate: joined(initiatives.map(({ label }) => label)),
    initiate_have_participate_score: accepted.length ? accepted.reduce((sum, { score }) => sum + score, 0) : undefined,
    initiate_have_participate_verify: joined(initiatives.map(({ verdict }) => verdict)),
    upload_score1: marks.ques6,
    upload_score2: marks.ques9,
    upload_score3: marks.ques12,
    tlm1_score: marks.ques16,
    tlm2_score: marks.ques20,
    tlm3_score: marks.ques24,
    ac_year_verify: marks.ac_year_verify,
    ac_year_score: MEETINGS.find(({ value }) => sameCode(value, marks.ac_year_verify))?.score,
    upld_scrnshot_photo_score: marks.ques29,
    did_you_talk_them_verify: marks.ques32,
    did_you_talk_them_score: marks.ques32 ? verdictScore(marks.ques32) : '',
    stud_lrn_sts_parnts_verify: marks.ques34,
    stud_lrn_sts_parnts_score: verdictScore(marks.ques34),
    volun_overall_performance_score: marks.volun_overall_performance,
    latitude: position?.latitude,
    longitude: position?.longitude,
    created_by: teacher,
  };
}

/**
 * Picks the month fields alone, so neither the month dialog nor the record receives marks under
 * their question names.
 */
export const monthsOf = (marks: Marks): MonthRatings => {
  const names = Object.keys(monthRatings()) as (keyof MonthRatings)[];
  return Object.fromEntries(names.map((name) => [name, marks[name]])) as MonthRatings;
};
