import type {
  AccessoriesRecord,
  AssignedEquipment,
  EquipmentReceipt,
  EquipmentReceiptSave,
  KitListBook,
  KitListRow,
  KitQuery,
  KitRecord,
  KitTerm,
  Magazine,
  MagazineQuery,
  MagazineReceipt,
  MagazineReceiptSave,
  TermReceiptSave,
} from '../../src/app/core/api/schemes.ts';
import { ENGLISH, schools, TAMIL } from '../core/school.ts';
import { ok, refuse, room, save } from '../department/room.ts';

const TELUGU = 17;
const same = (a: unknown, b: unknown) => String(a) === String(b);

const books = [
  ['தமிழ்', TAMIL],
  ['English', ENGLISH],
  ['கணக்கு', TAMIL],
  ['తెలుగు', TELUGU],
] as const;

const sports = [
  ['Football', 6],
  ['Skipping rope', 20],
  ['Cricket bat and ball', 4],
  ['', 3],
  ['Shuttlecock', 30],
] as const;

/** What the department sends to schools, and what they say has arrived. */
export const deliveries = room({
  data(of) {
    const [village, town] = of(schools);
    return {
      /** The village has told of its computers. */
      accessories: [
        {
          ...{
            IndexId: 7,
            SchlId: village.id,
            Type: '2',
            ComputersRec: 9,
            KeyboardRec: '9',
            MouseRec: 9,
            CablesRec: 8,
          },
          DryPlace: 1,
        },
      ] as AccessoriesRecord[],
      /** Of last month's magazine the first edition reached class 5 A. */
      magazines: [] as MagazineReceiptSave[],
      /** Terms by kind and class: the first one is recorded. */
      terms: [1, 2].flatMap((kind) =>
        [1, 2, 3, 4, 5].flatMap((cls) =>
          [1, 2, 3].map((term) => ({ kind, class_studying_id: cls, term: String(term), status: term === 1 ? 1 : '0' })),
        ),
      ) as (KitTerm & { kind: number })[],
      /** Receipts of books and kits. */
      kits: [] as KitRecord[],
      termAnswers: [
        { IndxId: 31, SchlId: village.id, Flag: 1, Term: '1', Res: 1, NoOfItems: 12 },
        { IndxId: 32, SchlId: village.id, Flag: 1, Term: 2, Res: '2', NoOfItems: 0 },
      ] as TermReceiptSave[],
      /** In another order than the items. */
      sports: [
        { itemName: 'Skipping rope', stockRecYn: '1', recQty: 18, defecQty: 2, indexId: 52, school_id: village.id },
        { itemName: 'Football', stockRecYn: 2, recQty: 0, defecQty: 0, indexId: 51, school_id: village.id },
        { itemName: 'Football', stockRecYn: 1, recQty: 6, defecQty: 0, indexId: 61, school_id: town.id },
      ] as EquipmentReceipt[],
    };
  },
  open({ ulor }, data) {
    const saved = { message: 'Saved Successfully' };

    ulor.get('/SchemesAccessoriesGet', ({ query }) => {
      const row = data.accessories.find((own) => same(own.SchlId, query['SchlId']) && same(own.Type, query['Type']));
      return row ? ok([row]) : refuse('No Data Found');
    });
    ulor.post('/SchemesAccessoriesCUD', ({ body }) => {
      save(data.accessories, body.records);
      return ok([], saved);
    });

    ulor.get('/MagazinesByType', ({ query }) =>
      ok([
        {
          IndxId: query['type'] === '1' ? 91 : 92,
          MagazinesTamil: Number(query['cls']) > 5 ? 'தேன்சிட்டு' : 'ஊஞ்சல்',
        } satisfies Magazine,
      ]),
    );
    ulor.post('/MagazinesTrackingGet', ({ body }) => {
      const { school_id, class: cls, sec, year, month, book_id }: MagazineQuery = body.records;
      const rows = data.magazines.filter(
        (own) =>
          [own.SchlId, own.Class, own.sec, own.Year, Number(own.Month), own.BookId].join() ===
          [school_id, cls, sec ?? '', year, month, book_id].join(),
      );
      if (!rows.length) return refuse('No Data Found');
      return ok(
        rows.map(({ IndxId, Editions, Status }): MagazineReceipt => ({
          id: IndxId,
          edition: `edition${Editions === 3 ? 1 : Editions}`,
          status: Status,
          address: 'Main Road, Poonthottam',
        })),
      );
    });
    ulor.post('/MagazinesTrackingSave', ({ body }) => {
      save(data.magazines, body.records, 'IndxId');
      return { ...ok([], saved), dataStatus: 1 };
    });

    const received = (school: unknown, kind: unknown, cls: unknown, term: unknown, kit: unknown) =>
      data.kits.find(
        (own) =>
          [own.school_id, own.kit_typ, own.class_id, own.term_id, own.kit_id].join() ===
          [school, kind, cls, term, kit].join(),
      );
    ulor.post('/kitstatus', ({ body }) => ({
      result: data.terms.filter((row) => same(row.kind, body.records.kit_typ)),
    }));
    ulor.post('/kitlist', ({ body }) => {
      const { class: cls, term, kit_typ, school_id }: KitQuery = body.records;
      if (same(kit_typ, 3)) {
        const kit = received(school_id, kit_typ, cls, '', '');
        return kit
          ? ok([{ id: kit.id, class_id: cls, recive_qty: kit.recive_qty } satisfies KitListRow])
          : refuse('No Data Found');
      }
      const kit_details = books.map(([name, school_medium_id], index): KitListBook => {
        const kit_id = Number(cls) * 10 + index;
        const own = received(school_id, kit_typ, cls, term, kit_id);
        return {
          ...{ id: own?.id ?? null, kit_id, kit_name: `${name}, class ${cls}, term ${term}`, enable_status: 1 },
          ...{ recive_qty: own?.recive_qty ?? null, school_medium_id },
        };
      });
      return { result: [{ kit_details: kit_details.slice(0, 2) }, { kit_details: kit_details.slice(1) }] };
    });
    ulor.post('/kitlCRUD', ({ body }) => {
      for (const record of body.records as KitRecord[]) {
        const known = received(record.school_id, record.kit_typ, record.class_id, record.term_id, record.kit_id);
        save(data.kits, { ...record, id: record.id || known?.id }, 'id');
        const term = data.terms.find(
          (row) =>
            same(row.kind, record.kit_typ) &&
            same(row.class_studying_id, record.class_id) &&
            same(row.term, record.term_id),
        );
        if (term) term.status = 1;
      }
      return { message: 'Success' };
    });

    ulor.get('/QVkitBookGet', ({ query }) => {
      const rows = data.termAnswers.filter((own) => same(own.SchlId, query['SchlId']) && same(own.Flag, query['Flag']));
      return rows.length ? { result: rows } : refuse('No Data Found');
    });
    ulor.post('/QVkitBookSave', ({ body }) => {
      for (const record of body.records) save(data.termAnswers, record, 'IndxId');
      return ok([], saved);
    });

    ulor.get('/SportsQtyGet', () =>
      ok(
        sports.map(([equip_list, quantity], index): AssignedEquipment => ({
          equip_list,
          indexId: 51 + index,
          quantity: String(quantity),
        })),
      ),
    );
    ulor.get('/SportsEquipGet', ({ query }) => {
      const rows = data.sports.filter((own) => same(own.school_id, query['SchlId']));
      return rows.length ? ok(rows) : refuse('No Data Found');
    });
    ulor.post('/SportsEquipSave', ({ body }) => {
      for (const { SchlId, ...record } of body.records as EquipmentReceiptSave[]) {
        const known = data.sports.find((own) => same(own.school_id, SchlId) && own.itemName === record.itemName);
        if (known) Object.assign(known, record);
        else data.sports.push({ ...record, school_id: SchlId });
      }
      return ok([], saved);
    });
  },
});
