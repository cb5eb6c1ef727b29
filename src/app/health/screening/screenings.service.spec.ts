import {
  HttpErrorResponse,
  HttpRequest,
  HttpResponse,
  provideHttpClient,
  withInterceptors,
} from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideIonicAngular } from '@ionic/angular/provide';
import type { HealthAnswer } from '../../core/api/health';
import { from, mergeMap, of, throwError } from 'rxjs';
import { testEnvironment } from '../../../testing/environment';
import { NetworkService } from '../../core/device/network.service';
import { AlertService } from '../../core/feedback/alert.service';
import { Row } from '../../core/http/envelope';
import { UserSessionService } from '../../core/session/user-session.service';
import { Table } from '../../core/storage/schema';
import { SqliteDbService } from '../../core/storage/sqlite-db.service';
import { photoText } from './photo-text';

import { ScreeningsService } from './screenings.service';
import { textOf } from './server-answers.service';

const PUPIL = { schoolid: 5, class: 7, section: 'B', studentid: 501, studentname: 'Devi P' };
const said = { success: vi.fn(), warning: vi.fn(), error: vi.fn(), refused: vi.fn(), confirm: vi.fn() };

/** What happens to a request: it gets through, never arrives, is refused, or its answer is lost. */
type Fate = 'arrives' | 'lost' | 'refused' | 'unanswered';

describe("A screening's road to the server", () => {
  let db: SqliteDbService;
  let screenings: ScreeningsService;
  let online: boolean;
  /** By the number of the request, from 0. */
  let fates: Fate[];
  let hold: Promise<void> | undefined;
  const server = { requests: 0, photos: new Map<string, string>(), posts: [] as Row[], answers: [] as Row[] };

  /** The upload service, the storage and the department. */
  async function answer({ method, urlWithParams, body }: HttpRequest<any>, fate: Fate): Promise<unknown> {
    if (urlWithParams.includes('GetStudHealthScrn'))
      return { dataStatus: true, result: { QusetDetails: server.answers } };
    if (method === 'GET') {
      const key = `${new URLSearchParams(urlWithParams.split('?')[1]).get('filename')}-${server.requests}`;
      return fate === 'refused' ? {} : { url: `/put/${key}`, key };
    }
    if (fate === 'refused') return { dataStatus: false, message: 'The screening is closed' };
    if (method === 'PUT') {
      server.photos.set(urlWithParams.split('/')[2], await body.text());
      return '';
    }
    server.posts.push(body);
    server.answers = body['HealthDetails'];
    return { dataStatus: true, message: 'Saved' };
  }

  beforeEach(async () => {
    [online, fates, hold] = [true, [], undefined];
    Object.assign(server, { requests: 0, photos: new Map(), posts: [], answers: [] });
    vi.resetAllMocks();
    TestBed.configureTestingModule({
      providers: [
        testEnvironment,
        provideIonicAngular(),
        provideRouter([]),
        provideHttpClient(
          withInterceptors([
            (request) => {
              if (/^data:/.test(request.url)) throw new Error('A photo is no address');
              const fate = fates[server.requests++] ?? 'arrives';
              const cut = throwError(() => new HttpErrorResponse({ status: 0 }));
              if (fate === 'lost' || (fate === 'refused' && request.method === 'PUT')) return cut;
              const done = Promise.resolve(hold).then(() => answer(request, fate));
              return from(done).pipe(
                mergeMap((answered) => (fate === 'unanswered' ? cut : of(new HttpResponse({ body: answered })))),
              );
            },
          ]),
        ),
        { provide: NetworkService, useValue: { isOnline: () => online } },
        { provide: AlertService, useValue: said },
      ],
    });
    TestBed.inject(UserSessionService).create({ ulor_username: '1003' });
    db = TestBed.inject(SqliteDbService);
    screenings = TestBed.inject(ScreeningsService);
    await db.initDatabase();
  });
  afterEach(async () => {
    await db.removeDatabase();
    localStorage.clear();
  });

  const photo = (content: string) => photoText(new File([content], `${content}.1.jpg`, { type: 'image/jpeg' }));
  const answers = async (...more: [number, string][]): Promise<HealthAnswer[]> =>
    [[1, '3'], [30, '1'], [31, await photo('teeth')], [37, await photo('skin')], ...more].map(([Qid, ResChar]) => ({
      ...{ Qid: Number(Qid), ResChar: String(ResChar), isactive: '1' },
    }));
  const rows = async (table: Table) => (await db.getDataLocalDB(`SELECT * FROM ${table}`))!.rows;
  const state = async () => (await rows('healthStdScrnDetails')).map((row) => row['serverSts']).join();

  /** The server has the whole screening, each photo at its answer, and nothing waits any more. */
  async function expectArrival() {
    const { HealthDetails } = server.posts.at(-1)!;
    const sent = Object.fromEntries(HealthDetails.map((row: Row) => [row['Qid'], row['ResChar']]));
    expect(sent).toMatchObject({ 1: '3', 30: '1' });
    expect([server.photos.get(sent[31]), server.photos.get(sent[37])]).toEqual(['teeth', 'skin']);
    expect(await state()).toBe('3');
    expect(await rows('document_upload')).toEqual([]);
  }

  it('leads from "Submit" to the server, photos first', async () => {
    expect(await screenings.submit(PUPIL, await answers())).toBe('done');
    await expectArrival();
    const [{ StudDetails, HealthDetails }] = server.posts;
    const day = new Date().toLocaleDateString('sv');
    expect(JSON.stringify(StudDetails)).toBe(
      `[{"IndxID":null,"ScreeningDate":"${day}","ScrenerId":"1003","StuId":501,"pmoa":0,"rbsk":1,"mentalHealth":0,` +
        `"dentalSpeciallist":1,"cwsn":0,"AcYear":"2023-24"}]`,
    );
    expect(HealthDetails[0]).toEqual({ Qid: 1, ResChar: '3', isactive: '1' });
    expect(said.success.mock.calls).toEqual([['Saved']]);
    expect(await rows('healthStdScrnDetails')).toMatchObject([
      { StudId: '501', ScreenDate: day, school_id: '5', sec: 'B', class_studying_id: '7', scrnStstus: '1', rbsk: '1' },
    ]);
  });

  it('begins without network, and the sync ends it', async () => {
    online = false;
    expect(await screenings.submit(PUPIL, await answers())).toBe('done');
    expect([server.requests, await state()]).toEqual([0, '2']);
    expect(await rows('document_upload')).toMatchObject([
      { module: 1, stdId: 501, fieldId: '31', fileId: 'teeth.1', format: 'jpg' },
      { fieldId: '37' },
    ]);
    await screenings.sync(PUPIL);
    expect(said.error.mock.calls).toEqual([['No Internet']]);

    online = true;
    await Promise.all([screenings.sync(PUPIL), screenings.sync(PUPIL)]); // two taps
    await expectArrival();
    expect(server.posts).toHaveLength(1);
    const [{ StudDetails, HealthDetails }] = server.posts;
    expect(StudDetails).toMatchObject([{ rbsk: '1', cwsn: '0', ReferredStatus: '1003' }]);
    expect(HealthDetails[0]).toEqual({ StuId: 501, Qid: 1, ResChar: '3', isactive: 1 });
  });

  // Requests 0 to 5: address, photo, address, photo, what the server has, answers.
  it.each([
    ['lost', 0],
    ['lost', 1],
    ['unanswered', 1],
    ['lost', 2],
    ['lost', 3],
    ['lost', 5],
    ['unanswered', 5],
  ] as const)('survives that request %s at step %i', async (fate, at) => {
    fates[at] = fate;
    expect(await screenings.submit(PUPIL, await answers())).toBe('done');
    expect(await state()).toBe('2');
    const posted = fate === 'unanswered' && at === 5 ? 1 : 0;
    expect(server.posts).toHaveLength(posted);
    const message = at < 4 ? said.error : said.success;
    const text = at < 4 ? 'Error in Uploading File please try again' : 'Data Stored in Local';
    expect(message.mock.calls).toEqual([[text]]);

    if (at < 4) fates[server.requests + 1] = fate; // the next try is cut too
    await screenings.sync(PUPIL);
    await screenings.sync(PUPIL);
    await expectArrival();
    expect(server.posts).toHaveLength(1); // what has arrived isn't sent again
  });

  it('uploads no photo twice, whatever happens to the next one', async () => {
    fates[2] = 'refused';
    await screenings.submit(PUPIL, await answers());
    await screenings.sync(PUPIL);
    await expectArrival();
    expect([...server.photos.values()]).toEqual(['teeth', 'skin']);
  });

  it.each([
    ['nothing', undefined],
    ['an accepted screening', '3'],
    ['one that waits', '2'],
  ])('leaves %s as it was when "Submit" is refused, and keeps the answers', async (_, before) => {
    const earlier = [null, 501, '2025-01-07', 5, 'B', 7, 1, before, 1, 1, 0, 0, 0];
    await db.replaceRows('healthStdScrnDetails', before ? [earlier] : []);
    fates[5] = 'refused';
    expect(await screenings.submit(PUPIL, await answers())).toBe('refused');
    expect(said.warning.mock.calls).toEqual([['The screening is closed']]);
    const kept = before ? [{ ScreenDate: '2025-01-07', serverSts: before, pmoa: '1' }] : [];
    expect(await rows('healthStdScrnDetails')).toMatchObject(kept);
    expect(await screenings.keptAnswers(PUPIL)).toMatchObject([
      { ResChar: '3' },
      { Qid: 30 },
      { Qid: 31 },
      { Qid: 37 },
    ]);
  });

  // Requests 0 to 3: what the server has and the answers, twice.
  it.each([
    ['refused', ''],
    ['arrives', '3'],
    ['lost', '2'],
  ] as const)('a refusal leaves what became of the screening before: it %s', async (fate, after) => {
    const { promise, resolve } = Promise.withResolvers<void>();
    hold = promise;
    [fates[1], fates[3]] = [fate, 'refused'];
    const submit = (ResChar: string) => screenings.submit(PUPIL, [{ Qid: 1, ResChar, isactive: '1' }]);
    const first = submit('1');
    await expect.poll(() => server.requests).toBe(1);
    const second = submit('2');
    resolve();
    expect(await Promise.all([first, second])).toEqual([fate === 'refused' ? fate : 'done', 'refused']);
    expect([await state(), (await screenings.keptAnswers(PUPIL))[0].ResChar]).toEqual([after, '2']);
  });

  it('sends a pupil who is screened anew, also with the same answers', async () => {
    const same = [{ Qid: 1, ResChar: '1', isactive: '1' }];
    await screenings.submit(PUPIL, same);
    await screenings.submit(PUPIL, same, textOf(same));
    expect(server.posts).toHaveLength(2);
  });

  it('keeps a screening that is entered anew while the first one is being sent', async () => {
    const { promise, resolve } = Promise.withResolvers<void>();
    hold = promise;
    const first = screenings.submit(PUPIL, await answers());
    await expect.poll(() => server.requests).toBe(1);
    online = false;
    await screenings.submit(PUPIL, await answers([3, '1']));
    resolve();
    await first;
    expect(await state()).toBe('2');
    online = true;
    await screenings.sync(PUPIL);
    expect(server.posts.at(-1)!['HealthDetails']).toHaveLength(5);
    await expectArrival();
  });

  it.each([
    ['of this phone', true, '3', 2],
    ['of the other phone', false, '1', 1],
  ])(
    'asks which answers count when another phone has sent some meanwhile: those %s',
    async (_, isOwn, counts, times) => {
      online = false;
      await screenings.submit(PUPIL, await answers());
      online = true;
      fates[2] = 'lost'; // of the second photo
      await screenings.sync(PUPIL);
      server.answers = [{ Qid: 1, ResChar: '1' }];
      server.posts.push({});
      said.confirm.mockResolvedValueOnce(isOwn);
      await screenings.sync(PUPIL);
      expect(said.confirm).toHaveBeenCalledTimes(1);
      expect([await state(), server.posts.length, server.answers[0]['ResChar']]).toEqual(['3', times, counts]);
      // The next opening asks the server.
      expect(await screenings.keptAnswers(PUPIL)).toHaveLength(isOwn ? 4 : 0);
    },
  );

  it('gives way to what another phone has sent since the form was opened', async () => {
    server.answers = [{ Qid: 1, ResChar: '1' }];
    said.confirm.mockResolvedValueOnce(false);
    expect(await screenings.submit(PUPIL, await answers())).toBe('done'); // it wasn't known what the server had
    expect([await state(), server.posts.length]).toEqual(['3', 0]);
    await db.replaceRows('healthStdScrnDetails', []);
    expect(await screenings.submit(PUPIL, await answers(), '1 2')).toBe('overtaken');
    expect([await state(), server.posts.length]).toEqual(['', 0]);
    expect(await screenings.submit(PUPIL, await answers(), '1 1')).toBe('done');
    await expectArrival();
  });

  it('does not hold up the teacher when the server takes long, and still hears it', async () => {
    const { promise, resolve } = Promise.withResolvers<void>();
    hold = promise;
    vi.useFakeTimers({ toFake: ['setInterval', 'clearInterval'] });
    const submitted = screenings.submit(PUPIL, await answers());
    await expect.poll(() => server.requests).toBe(1);
    vi.advanceTimersByTime(10_000);
    expect(await submitted).toBe('done');
    vi.useRealTimers();
    expect([screenings.isBeingSent('501'), await state()]).toEqual([true, '2']);
    resolve();
    await expect.poll(() => screenings.isBeingSent('501')).toBe(false);
    await expectArrival();
  });

  it('does not begin when the device has no room', async () => {
    vi.spyOn(console, 'error').mockImplementation(() => undefined);
    await screenings.submit(PUPIL, await answers());
    vi.spyOn(db, 'bulkInsert').mockRejectedValueOnce(new Error('disk full'));
    expect(await screenings.submit(PUPIL, await answers([3, '1']))).toBe('full');
    expect(server.posts).toHaveLength(1);
    expect(await screenings.keptAnswers(PUPIL)).toHaveLength(4);
  });
});
