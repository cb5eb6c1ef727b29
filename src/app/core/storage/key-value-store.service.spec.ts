import { TestBed } from '@angular/core/testing';
import { testEnvironment } from '../../../testing/environment';
import { AlertService } from '../feedback/alert.service';
import { UserSessionService } from '../session/user-session.service';
import { KeyValueStoreService } from './key-value-store.service';

describe('The key-value store', () => {
  let store: KeyValueStoreService;
  const said = vi.fn();
  let full: { mockRestore(): void };
  const fill = () =>
    (full = vi.spyOn(IDBObjectStore.prototype, 'put').mockImplementation(() => {
      throw new DOMException('No room', 'QuotaExceededError');
    }));

  beforeEach(async () => {
    TestBed.configureTestingModule({
      providers: [testEnvironment, { provide: AlertService, useValue: { error: said } }],
    });
    store = TestBed.inject(KeyValueStoreService);
    TestBed.inject(UserSessionService).create({ ulor_username: 'teacher-1' });
    await store.clear({ keepUnsent: false });
    vi.spyOn(console, 'error').mockImplementation(() => undefined);
  });
  afterEach(() => vi.restoreAllMocks());

  it('of a full device still serves what was fetched, and never says that a result is stored', async () => {
    await store.set('language', 'before');
    fill();
    expect(await store.fetchOnce('master', async () => 'fetched')).toBe('fetched');
    expect(await store.fetchOnce('master', async () => 'again')).toBe('fetched');
    await store.set('language', 'after');
    expect(await store.getData('language')).toBe('after');

    await expect(store.set('remainguser', { remainingdata: [1] })).rejects.toThrow();
    await expect(store.update('remainguser', () => ({ remainingdata: [1] }))).rejects.toThrow();
    expect(await store.getData('remainguser')).toBeNull();

    await store.update<string>('language', (value) => `${value} all`);
    expect(await store.getData('language')).toBe('after all');
    expect(said).toHaveBeenCalledOnce();

    full.mockRestore(); // the user has freed some space
    await store.set('remainguser', { remainingdata: [1] });
    expect(await store.getData('remainguser')).toEqual({ remainingdata: [1] });
  });

  it('keeps no empty answer in place of a file', async () => {
    await store.set('settings', { settings: null }); // as earlier versions kept it
    expect(await store.fetchOnce('settings', async () => null)).toBeNull();
    expect(await store.fetchOnce('settings', async () => [])).toEqual([]);
    expect(await store.fetchOnce('settings', async () => ['other'])).toEqual([]);
  });

  it('does nothing for a page that outlives its session', async () => {
    const settled = vi.fn();
    const session = TestBed.inject(UserSessionService);
    store.set('language', 1).then(settled);
    store.clear({ keepUnsent: true });
    session.create({});
    store.set('language', 2).then(settled);
    store.update('remainguser', () => ({ remainingdata: [2] })).then(settled);
    session.create({ ulor_username: 'teacher-2' });
    expect(await store.getData('language')).toBeNull();
    session.create({ ulor_username: undefined, username: 'nobody' });
    expect(await store.getData('remainguser')).toBeNull();
    expect(settled).not.toHaveBeenCalled();
  });
});
