import { TestBed } from '@angular/core/testing';
import { endSession } from '../session/of-session';
import { KeyValueStoreService } from './key-value-store.service';
import { OwnListsService } from './own-lists.service';

it('The user waits once for a list whose older one is there, then that serves until the new one has come', async () => {
  vi.useFakeTimers();
  try {
    const store = { getData: async () => undefined, set: async () => undefined };
    TestBed.configureTestingModule({ providers: [{ provide: KeyValueStoreService, useValue: store }] });
    const lists = TestBed.inject(OwnListsService);
    let fail!: () => void;
    const fetch = vi.fn(() => new Promise<boolean>((resolve) => (fail = () => resolve(false))));
    const served = vi.fn();
    const open = async (wait: number) => {
      void lists.have('classes', async () => true, fetch).then(served);
      await vi.advanceTimersByTimeAsync(wait);
      return [served.mock.calls.length, fetch.mock.calls.length];
    };
    expect(await open(9_000)).toEqual([0, 1]);
    expect(await open(1_000)).toEqual([2, 1]); // both
    expect(await open(0)).toEqual([3, 1]);
    endSession();
    expect(await open(0)).toEqual([3, 2]); // the next login asks for its own
    fail();
    await vi.advanceTimersByTimeAsync(0);
    expect(await open(0)).toEqual([4, 3]); // a failed one is asked for again
  } finally {
    vi.useRealTimers();
  }
});
