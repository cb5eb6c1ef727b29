import settings from '../src/assets/settings.json' with { type: 'json' };
import type { Department } from './department.ts';
import { pupilsOf, type School } from './school.ts';

/** What is read on every photo: an answer sheet of the first ten pupils of class 3, section A. */
export function visionData([school]: School[]) {
  const lines = pupilsOf(school, 3, 'A')
    .slice(0, 10)
    .map(({ user_id }, index) => `${user_id} ${'YYNYYYNYYY'.slice(index)}${'YYNYYYNYYY'.slice(0, index)}`);
  return { recognisedText: ['Q1 Q2 Q3 Q4 Q5 Q6 Q7 Q8 Q9 Q10', ...lines].join('\n') };
}

/** The cloud service that reads handwriting. */
export function vision({ server, store }: Department) {
  // A colon in a route is written twice.
  server.post(settings.QVGapiUrl.replace(':', '::'), (request, reply) => {
    const { key } = request.query as { key?: string };
    if (key !== settings.QVGapiKey) return reply.code(403).send({ error: { code: 403, message: 'API key not valid' } });
    return reply.send({ responses: [{ textAnnotations: [{ description: store.recognisedText }] }] });
  });
}
