import type { RecognizedText } from '../../src/app/assessment/framework/answers.ts';
import settings from '../../src/assets/settings.json' with { type: 'json' };
import { pupilsOf, schools, type School } from '../core/school.ts';
import { room } from '../department/room.ts';

/** Signs that are often read in place of a handwritten Y, N or 0. */
const misread = { Y: ['V', '>', '\u0423', 'y'], N: ['M', 'W', '|', 'n'], 0: ['\u00B0'] };

/** The answer sheet of the first ten pupils of class 3, section A: the one in `media/answer-sheet.png`. */
function answerSheet(school: School) {
  const lines = pupilsOf(school, 3, 'A')
    .slice(0, 10)
    .map(({ user_id }, place) => {
      const line = `${user_id} ${'YYNYYYNYYY'.slice(place)}${'YYNYYYNYYY'.slice(0, place)}`;
      return Object.entries(misread).reduce((text, [sign, read]) => text.replace(sign, read[place] ?? sign), line);
    });
  return ['ANSWER SHEET', 'Class 3 A', 'Student id Q1 Q2 Q3 Q4 Q5 Q6 Q7 Q8 Q9 Q10', ...lines].join('\n');
}

/** The cloud service that reads handwriting. */
export const vision = room({
  /** What it reads on every photo. */
  data: (of) => ({ recognisedText: answerSheet(of(schools)[0]) }),
  open({ server }, data) {
    // A colon in a route is written twice.
    server.post(settings.QVGapiUrl.replace(':', '::'), (request, reply) => {
      const { key } = request.query as { key?: string };
      if (key !== settings.QVGapiKey)
        return reply.code(403).send({ error: { code: 403, message: 'API key not valid' } });
      const answer: RecognizedText = { responses: [{ textAnnotations: [{ description: data.recognisedText }] }] };
      return reply.send(answer);
    });
  },
});
