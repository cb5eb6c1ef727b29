/*
 * Serves the questionnaire on a training as a data file and keeps the answers that teachers post.
 * Each post becomes one entry with the teacher's id, the day it arrived and its rows. The search
 * goes by the same two values, so a teacher's answers are found under the day of posting.
 */
import type { FeedbackAnswer } from '../../src/app/core/api/training.ts';
import { ok, refuse, room, type Row } from '../department/room.ts';
import { day } from '../department/dates.ts';

/**
 * Ids count from 1 in the order of the labels: options('ஆம்', 'இல்லை') gives ids 1 and 2, so
 * moving a label changes its id.
 */
const options = (...labels: (string | number)[]) => labels.map((label, index) => ({ id: index + 1, label }));
const question = (
  ques_id: number,
  ques_type: string | number,
  ques_text: string,
  ques_option: Row[],
  isActive = 1,
) => ({
  ques_id,
  ques_type,
  ques_text,
  ques_option,
  ques_displayid: ques_id,
  ques_valid: 'required',
  isActive,
});
const HOW_GOOD = options('மிக நன்று', 'நன்று', 'திருப்தி', 'மேம்பாடு தேவை');

const questionnaire = [
  question(1, '1', 'பயிற்சியின் உள்ளடக்கம் உங்கள் வகுப்பறைக்கு எவ்வளவு பயனுள்ளதாக இருந்தது?', HOW_GOOD),
  question(2, '4', 'ஏதுவாளர் பயிற்சியை வழங்கிய விதம்', HOW_GOOD),
  question(3, '1', 'A question of last year', HOW_GOOD, 0),
  question(
    4,
    5,
    'பயிற்சியில் எவை பயன்படுத்தப்பட்டன? (பொருந்தும் அனைத்தையும் தேர்வு செய்க)',
    options('TLM', 'Videos', 'Group discussion', 'Model lesson'),
  ),
  question(5, 1, 'பயிற்சி குறித்த நேரத்தில் தொடங்கியதா?', options('ஆம்', 'இல்லை')),
  question(6, '4', 'பயிற்சிக்கு எத்தனை மதிப்பெண்?', options(1, 2, 3, 4, 5)),
];

/** What teachers say of the trainings. */
export const trainingFeedback = room({
  data: () => [] as { user: string; date: string; rows: FeedbackAnswer[] }[],
  open({ ulor, files }, given) {
    Object.assign(files.data, { 'crc-training-feedback-new.json': questionnaire });

    ulor.get('/GetTchrTrngCrcFeedBack', ({ query }) => {
      // The first entry that matches is the one given back, with its rows as they were posted.
      const found = given.find(({ user, date }) => user === query['TchrId'] && date === query['TrainDate']);
      return found ? ok(found.rows) : refuse('No Data Found');
    });
    ulor.post('/TchrTrngCrcFeedBack', ({ body }) => {
      const rows: FeedbackAnswer[] = body.records;
      // The first row speaks for the whole post, so there has to be at least one. Its TchrId is
      // kept as text because the query sends text.
      given.push({ user: String(rows[0].TchrId), date: day(), rows });
      return { dataStatus: true, message: 'Feedback Saved Successfully' };
    });
  },
});
