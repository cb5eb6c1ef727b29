import { TestBed } from '@angular/core/testing';
import { testEnvironment } from '../../../testing/environment';
import { AlertService, UNREACHED } from '../feedback/alert.service';
import { OVERTAKEN } from '../feedback/overtaken';
import { EditedList, EditedRecord, NOT_FOUND } from './edited-record';
import { ResponseEnvelope } from './envelope';
import { FIRST_COUNTS } from './unanswered.service';

const BUSY = { dataStatus: false, message: 'Busy' };

interface Answer {
  id: number;
  text: string;
  isChanged?: boolean;
}

describe('What several phones edit', () => {
  /** The rows of the server. */
  let server: Answer[];
  /** In the place of the next readings. */
  let readings: (ResponseEnvelope | undefined)[];
  let said: string[];
  /** To the questions which entry counts. */
  let isNewChosen: boolean[];

  const ask = async (): Promise<ResponseEnvelope<Answer[]> | undefined> =>
    readings.length ? readings.shift() : { dataStatus: true, result: structuredClone(server) };
  const say = (text: string) => said.push(text);

  beforeEach(() => {
    server = [{ id: 1, text: 'old' }];
    readings = [];
    said = [];
    isNewChosen = [];
    const alertService = {
      warning: say,
      confirm: async () => isNewChosen.shift(),
      outcome: ({ dataStatus }: ResponseEnvelope) => say('Saved successfully') && !!dataStatus,
      refused: (answer: ResponseEnvelope | undefined, failed: string) => say(answer?.message ?? failed),
    };
    TestBed.configureTestingModule({ providers: [testEnvironment, { provide: AlertService, useValue: alertService }] });
  });

  /** A page with one record, which the page before may have `listed`. */
  async function open(
    how: { mayRenew?: () => Promise<boolean>; isFinal?: () => boolean } = {},
    listed?: ResponseEnvelope<Answer[]>,
  ) {
    const page = { shown: '' };
    const textIn = ({ result }: ResponseEnvelope<Answer[]>) => result?.[0]?.text ?? '';
    const record = TestBed.runInInjectionContext(
      () =>
        new EditedRecord<void, ResponseEnvelope<Answer[]>>({
          name: () => 'record',
          ask,
          value: textIn,
          show: (answer) => (page.shown = textIn(answer)),
          ...how,
        }),
    );
    if (listed) record.know(undefined, listed);
    else await record.read();
    await vi.waitUntil(record.isKnown);
    const save = (text: string, arrives = Promise.resolve(), isAnswered = true) => {
      page.shown = text;
      return record.replace(text, async ({ result }) => {
        await arrives;
        server = [{ id: result?.[0]?.id ?? server.length + 1, text }];
        return isAnswered;
      });
    };
    const lose = (text: string) => save(text, undefined, false);
    return Object.assign(page, { save, lose });
  }

  const moments: [string, () => Promise<{ shown: string }>, { shown: string; stored: string; said?: string }][] = [
    [
      'a busy server has not lost what was there',
      async () => {
        const page = await open();
        readings = [BUSY];
        await page.save('new');
        return page;
      },
      { shown: 'new', stored: 'old', said: 'Busy' },
    ],
    [
      'neither has one that names nothing, or gives no answer',
      async () => {
        const page = await open();
        readings = [{ dataStatus: true, result: [] }];
        await page.save('new');
        readings = [undefined];
        await page.save('new');
        return page;
      },
      { shown: 'new', stored: 'old', said: [NOT_FOUND, UNREACHED].join() },
    ],
    [
      'where nothing was, a refusal says that there still is nothing',
      async () => {
        server = [];
        readings = [BUSY, BUSY];
        const page = await open();
        await page.save('new');
        return page;
      },
      { shown: 'new', stored: 'new' },
    ],
    [
      'what was sent without an answer is looked for again',
      async () => {
        server = [];
        const page = await open();
        await page.lose('new');
        readings = [BUSY];
        await page.save('newer');
        return page;
      },
      { shown: 'newer', stored: 'newer' },
    ],
    [
      'what was filled in while the server named nothing gives way only if the user says so',
      async () => {
        isNewChosen = [false, true];
        readings = [BUSY];
        const first = await open();
        await first.save('new');
        expect([first.shown, server[0].text]).toEqual(['old', 'old']);
        readings = [BUSY];
        const page = await open();
        await page.save('newer');
        return page;
      },
      { shown: 'newer', stored: 'newer' },
    ],
    [
      'nor does what this phone has sent earlier',
      async () => {
        isNewChosen = [false];
        await (await open()).save('new');
        readings = [BUSY];
        const page = await open();
        await page.save('newer');
        return page;
      },
      { shown: 'new', stored: 'new' },
    ],
    [
      'another phone was faster',
      async () => {
        const page = await open();
        server[0].text = 'theirs';
        await page.save('new');
        return page;
      },
      { shown: 'theirs', stored: 'theirs', said: OVERTAKEN },
    ],
    [
      'what this phone has replaced itself comes from another one when it is there again',
      async () => {
        await (await open()).save('new');
        await (await open()).save('newer');
        const page = await open();
        server[0].text = 'new';
        await page.save('newest');
        return page;
      },
      { shown: 'new', stored: 'new', said: OVERTAKEN },
    ],
    [
      'once that was seen, it can be replaced',
      async () => {
        const page = await open();
        server[0].text = 'theirs';
        await page.save('new');
        await page.save('newer');
        return page;
      },
      { shown: 'newer', stored: 'newer', said: OVERTAKEN },
    ],
    [
      'what arrived without an answer, or with one, is corrected on the same page',
      async () => {
        const page = await open();
        await page.lose('new');
        await page.save('newer');
        await page.save('newest');
        return page;
      },
      { shown: 'newest', stored: 'newest' },
    ],
    [
      'a page that is opened again shows what the one before was still saving',
      async () => {
        const { promise, resolve } = Promise.withResolvers<void>();
        void (await open()).save('new', promise);
        const page = open();
        resolve();
        return page;
      },
      { shown: 'new', stored: 'new' },
    ],
    [
      'what the page before had listed is shown, unless this phone has sent something since',
      async () => {
        const listed = await ask();
        server[0].text = 'theirs';
        expect((await open({}, listed)).shown).toBe('old');
        server[0].text = 'old';
        await (await open({}, listed)).lose('new');
        return open({}, listed);
      },
      { shown: 'new', stored: 'new' },
    ],
    [
      'a record that may end is made anew only if the user says so',
      async () => {
        const answers = [false, true];
        const page = await open({ mayRenew: async () => answers.shift()! });
        server = [];
        readings = [BUSY, BUSY];
        await page.save('new');
        expect(server).toEqual([]);
        await page.save('new');
        return page;
      },
      { shown: 'new', stored: 'new' },
    ],
    [
      'what is final is not sent again, and the first answers count',
      async () => {
        const page = await open({ isFinal: () => server[0].text !== 'old' });
        await page.lose('new');
        await page.save('new');
        await page.save('newer');
        return page;
      },
      { shown: 'new', stored: 'new', said: ['Saved successfully', FIRST_COUNTS].join() },
    ],
    [
      'what it was still sending without an answer is no other phone’s: the correction counts',
      async () => {
        await (await open()).lose('new');
        server[0].text = 'old';
        const page = await open();
        server[0].text = 'new'; // only now
        await page.save('newer');
        return page;
      },
      { shown: 'newer', stored: 'newer' },
    ],
  ];
  it.each(moments)('%s', async (_, happens, { shown, stored, said: words = '' }) => {
    const page = await happens();
    expect([page.shown, server.map(({ text }) => text).join(), said.join()]).toEqual([shown, stored, words]);
  });

  it('row by row, only what the user has changed goes over what the page has shown, and what is final stays', async () => {
    server = [1, 2, 3, 4].map((id) => ({ id, text: 'old' }));
    let rows: readonly Answer[] = [];
    const list = TestBed.runInInjectionContext(
      () =>
        new EditedList<void, ResponseEnvelope<Answer[]>, Answer>({
          name: () => 'list',
          ask,
          rows: ({ result = [] }) => result,
          show: (shown) => (rows = shown),
          id: ({ id }) => id,
          value: ({ text }) => text,
          isChanged: ({ isChanged }) => !!isChanged,
          isFinal: ({ text }) => text === 'final',
          over: (own) => own,
        }),
    );
    const enter = (...texts: (string | undefined)[]) =>
      (rows = rows.map((row, i) => (texts[i] ? { ...row, text: texts[i], isChanged: true } : row)));
    const save = () =>
      list.replace(rows, async (sent) => {
        server = sent.map(({ id, text }) => ({ id, text }));
        return false; // the answer gets lost
      });
    const texts = (answers: readonly Answer[]) => answers.map(({ text }) => text);

    await list.read();
    for (const row of server) Object.assign(row, { id: `${row.id} ` }); // the same code, another time
    enter('new', 'new');
    server[1].text = server[2].text = 'theirs';
    await save();
    expect(said).toEqual([OVERTAKEN]);
    expect(texts(rows)).toEqual(['new', 'theirs', 'theirs', 'old']);

    enter(undefined, undefined, undefined, 'final');
    await save();
    expect(texts(server)).toEqual(['new', 'theirs', 'theirs', 'final']);
    enter('newer', undefined, undefined, 'not yet');
    await save();
    expect(said).toEqual([OVERTAKEN, FIRST_COUNTS]);
    expect(texts(rows)).toEqual(['newer', 'theirs', 'theirs', 'final']);
    await save();
    expect(texts(server)).toEqual(texts(rows));
  });
});
