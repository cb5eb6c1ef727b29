import { TestBed } from '@angular/core/testing';
import { AlertService } from '../feedback/alert.service';
import { HeldPages } from '../feedback/held-pages';
import { ResponseEnvelope, rowsOf } from './envelope';
import { KeptList } from './kept-list';

describe("A list that can't be had anew", () => {
  const refused = vi.fn();
  let answer: ResponseEnvelope | undefined;
  let list: KeptList<[], ResponseEnvelope, unknown>;
  const save = () => TestBed.inject(HeldPages).during(document.body, async () => undefined);

  beforeEach(async () => {
    TestBed.configureTestingModule({ providers: [{ provide: AlertService, useValue: { refused } }] });
    answer = { dataStatus: true, result: [1] };
    list = TestBed.runInInjectionContext(() => new KeptList(async () => answer, rowsOf));
    refused.mockClear();
    await save();
    await list.read();
    answer = undefined;
  });

  it('stays, with a word', async () => {
    await list.read();
    expect(list.rows()).toEqual([1]);
    expect(refused).toHaveBeenCalled();
  });

  it('gives way once something was saved, unless the page has entered that itself', async () => {
    await save();
    list.enter(() => [2]);
    await list.read();
    expect(list.rows()).toEqual([2]);
    await save();
    await list.read();
    expect(list.rows()).toEqual([]);
  });
});
