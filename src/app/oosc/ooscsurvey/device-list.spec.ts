import { TestBed } from '@angular/core/testing';
import { Row } from '../../core/http/envelope';
import { OwnListsService } from '../../core/storage/own-lists.service';
import { DeviceList } from './device-list';

describe('A list on the device', () => {
  it.each([
    ['shown, also when it was opened again meanwhile', 11, 'new'],
    ['not shown for another choice', 12, 'old'],
  ])('that comes late is %s', async (_, next, shown) => {
    const kept = new Map<string, Row[]>(['11', '12'].map((school) => [school, [{ name: 'old' }]]));
    let answer = (): void => undefined;
    const ownLists = { have: async () => true, renew: (_: string, fetch: () => Promise<boolean>) => fetch() };
    TestBed.configureTestingModule({ providers: [{ provide: OwnListsService, useValue: ownLists }] });
    const list = TestBed.runInInjectionContext(
      () =>
        new DeviceList<number | string, Row>(
          'name',
          async (school) => kept.get(String(school))!,
          async (school) => {
            await new Promise<void>((resolve) => (answer = resolve));
            kept.set(String(school), [{ name: 'new' }]);
            return kept.get(String(school));
          },
          () => undefined,
        ),
    );
    await list.open('11');
    const late = list.sync();
    await list.open(next);
    answer();
    await late;
    expect(list.rows()).toEqual([{ name: shown }]);
    expect(kept.get('11')).toEqual([{ name: 'new' }]);
  });
});
