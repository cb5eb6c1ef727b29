/*
 * Answers lookups of districts, blocks and schools, and the sections that a physical-education
 * teacher looks after. The districts and blocks are fixed tables here, while schools, pupils and
 * staff come from the schools room, so counts are worked out from its rows at each request. Many
 * handlers return the same facts under different keys, because each answer has its own shape.
 */
import type { MappedSchool } from '../../src/app/core/api/sports.ts';
import { ok, refuse, room } from '../department/room.ts';
import { findSchool, pupilsOf, schools } from './school.ts';

/** The pretend state: districts, and blocks numbered after their district. */
export const districts = [
  { id: 1, name: 'Kurinji', tamil_name: 'குறிஞ்சி', blocks: ['Thenmalai', 'Kunnam', 'Aruviyur'] },
  { id: 2, name: 'Mullai', tamil_name: 'முல்லை', blocks: ['Kaadupatti', 'Mullaivanam'] },
  { id: 3, name: 'Marutham', tamil_name: 'மருதம்', blocks: ['Vayalur', 'Nelliyampadi', 'Aatrupalayam'] },
  { id: 4, name: 'Neithal', tamil_name: 'நெய்தல்', blocks: ['Kadalur Pattinam', 'Uppalam'] },
  { id: 5, name: 'Paalai', tamil_name: 'பாலை', blocks: ['Manalmedu', 'Senkadu'] },
];

/**
 * The second block of district 1 gets 1 * 10 + 1 + 1 = 12. An eleventh block there would get 21,
 * which is already the first block of district 2. `buildSchool` writes block 11, Thenmalai, out by
 * hand, so the two must agree.
 */
export const blocks = districts.flatMap(({ id, blocks }) =>
  blocks.map((name, index) => ({ id: id * 10 + index + 1, district_id: id, name })),
);

/** Lists of districts, blocks and schools, in the shapes that the app's pages ask for. */
export const places = room({
  data: (of) => of(schools),
  open({ ulor, web }, schools) {
    // Without a district it lists every block. Query values are text, hence the conversion: "2"
    // gives blocks 21 and 22, and an empty text becomes 0 and matches none.
    const blocksOf = (districtId?: string) =>
      blocks
        .filter((block) => districtId === undefined || block.district_id === Number(districtId))
        .map(({ id, name }) => ({ block_id: id, block_name: name }));

    // The list goes beside an empty `result`, under its own key.
    ulor.get('/DistrictList', () =>
      ok([], {
        hapitation: districts.map(({ id, name, tamil_name }) => ({
          DistId: id,
          DistName: name,
          DistrictName: name,
          tamil_name,
        })),
      }),
    );
    ulor.get('/getAllBlock', () => ok(blocks.map(({ id, name }) => ({ id, block_name: name }))));
    ulor.get('/SclDetails', ({ query }) => {
      const school = schools.find(({ udise }) => udise === query['udise']);
      // A miss is still a success with one blank row, unlike `school_info`, which refuses.
      if (!school) return ok([{ SclId: '', SclNam: '' }], { message: 'No school has this UDISE code' });
      return ok([
        {
          SclId: school.id,
          SclNam: school.name,
          DistID: school.district_id,
          DistNam: school.district_name,
          BlkID: school.block_id,
        },
      ]);
    });
    ulor.post('/school_info', ({ body }) => {
      const school = findSchool(schools, body.school_id);
      if (!school) return refuse('No such school');
      // Category 1 is what `buildSchool` gives to teaching posts; everybody else is counted by
      // subtraction. The first school has 25 staff, 20 of them teaching, which leaves 5.
      const teaching = school.staff.filter((member) => member.category_id === 1).length;
      // Boys are the remainder, so both totals always add up to the number of pupils.
      const girls = school.pupils.filter((pupil) => pupil.gender === 'Female').length;
      const school_info = {
        school_name: school.name,
        udise_code: school.udise,
        district_name: school.district_name,
        block_name: school.block_name,
        management: 'School Education Department',
        cate_type: 'Higher Secondary School',
        teach_tot: teaching,
        nonteach_tot: school.staff.length - teaching,
        total_b: school.pupils.length - girls,
        total_g: girls,
      };
      return ok([], { records: { school_info } });
    });

    /** Class sections that a physical-education teacher looks after, each with its number of pupils. */
    ulor.get('/TechMapSchlClsSecSteth', ({ user }) => {
      const school = findSchool(schools, user['school_key_id']);
      // A login without `school_key_id`, such as the first school's own, finds no school and is
      // refused here too. The sample sports teacher has type 37.
      if (!school || ![37, 38, 39].includes(user['teacher_type'])) return refuse('No Data Found');
      // In the first school classes 6 to 8 have two sections and 9 and 10 have one: 8 sections of
      // 17 pupils, so `Strength` is 136 and `MapedClsSec` begins "6-A-17,6-B-17".
      const mapped = school.sections
        .filter(({ class_id }) => class_id >= 6 && class_id <= 10)
        .map(({ class_id, section }) => ({ class_id, section, strength: pupilsOf(school, class_id, section).length }));
      const row: MappedSchool = {
        AssiSchlId: school.id,
        AssiSchlName: school.name,
        CurSchlId: school.id,
        CurSchlName: school.name,
        MapedClsSec: mapped.map(({ class_id, section, strength }) => `${class_id}-${section}-${strength}`).join(','),
        Strength: mapped.reduce((sum, { strength }) => sum + strength, 0),
        TechId: user['teacher_id'],
        TechName: user['teacher_name'],
        TechTy: user['teacher_type'],
      };
      return ok([row]);
    });

    // Both backends offer these two lists, so each route is registered once under either base
    // address.
    for (const api of [ulor, web]) {
      api.get('/alldistrictlist', () =>
        ok({ schooldist: districts.map(({ id, name }) => ({ id, district_name: name })) }),
      );
      api.get('/blocklist', ({ query }) => ok([], { blockList: blocksOf(query['distid']) }));
    }
  },
});
