import { ResponseEnvelope, rowsOf } from './envelope';
import { SavedRecord } from './saved-record';

const stored = (...result: unknown[]): ResponseEnvelope => ({ dataStatus: true, result });

describe('SavedRecord', () => {
  let answers: Record<string, PromiseWithResolvers<ResponseEnvelope | undefined>>;
  let taken: unknown[];
  let record: SavedRecord<string>;

  beforeEach(() => {
    answers = {};
    taken = [];
    record = new SavedRecord<string>(
      (choice) => (answers[choice] = Promise.withResolvers()).promise,
      (answer, choice) => taken.push([choice, rowsOf(answer)]),
    );
  });

  it('drops the answer for an earlier choice', async () => {
    const reads = [record.read('June'), record.read('July')];
    answers['July'].resolve(stored(7));
    answers['June'].resolve(stored(6));
    await Promise.all(reads);
    expect(taken).toEqual([['July', [7]]]);
    expect(record.isKnown()).toBe(true);
  });

  it('saves nothing over what could not be read, and much over what the server says is not there', async () => {
    const send = vi.fn(async () => true);
    const read = record.read('June');
    expect(await record.save(send)).toBe(false);
    answers['June'].resolve(undefined);
    await read;
    expect(record.hasFailed()).toBe(true);
    expect(await record.save(send)).toBe(false);
    expect(send).not.toHaveBeenCalled();

    const again = record.again();
    answers['June'].resolve({ dataStatus: false, message: 'No Data Found' });
    await again;
    expect(taken).toEqual([['June', []]]);
    const save = record.save(send);
    await expect.poll(() => send).toHaveBeenCalledOnce();
    expect(await save).toBe(true); // nobody waits for the new reading, and nothing can be changed until it is there
    expect(record.isEditable()).toBe(false);
    expect(await record.save(send)).toBe(false);
    answers['June'].resolve(stored(1));
    await expect.poll(() => record.isEditable()).toBe(true);
    expect(taken.at(-1)).toEqual(['June', [1]]);
  });

  it('asks right before each save for what is stored: another phone may have saved', async () => {
    const read = record.read('June');
    answers['June'].resolve(stored());
    await read;
    for (const id of [1, 2]) {
      const now = record.stored();
      answers['June'].resolve(stored(id));
      expect(rowsOf(await now)).toEqual([id]);
    }
    expect(taken).toEqual([['June', []]]); // what the user has entered stays
  });

  it('saves once for two quick taps', async () => {
    const read = record.read('June');
    answers['June'].resolve(stored());
    await read;
    const send = vi.fn(async () => false);
    expect(await Promise.all([record.save(send), record.save(send)])).toEqual([false, false]);
    expect(send).toHaveBeenCalledOnce();
    await record.save(send);
    expect(send).toHaveBeenCalledTimes(2);
  });

  it('leaves the record alone after a refused save, and after a save that another choice has overtaken', async () => {
    const read = record.read('June');
    answers['June'].resolve(stored());
    await read;
    expect(await record.save(async () => false)).toBe(false);
    expect(taken).toHaveLength(1);

    const answer = Promise.withResolvers<boolean>();
    const save = record.save(() => answer.promise);
    const later = record.read('July');
    answer.resolve(true);
    await save;
    answers['July'].resolve(stored(7));
    await later;
    expect(taken.slice(1)).toEqual([['July', [7]]]);
  });

  it('can be read again when an answer makes no sense', async () => {
    vi.spyOn(console, 'error').mockImplementation(() => undefined);
    const other = new SavedRecord<void, { rows: string[] }>(
      async () => ({ rows: null }) as never,
      ({ rows }) => rows.length,
    );
    await other.read();
    expect(other.hasFailed()).toBe(true);
  });
});
