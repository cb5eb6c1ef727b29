import { blocks, districts } from '../core/places.ts';
import { schools as wholeSchools } from '../core/school.ts';
import { ok, refuse, room, type Row } from '../department/room.ts';

/** A school as the surveys know it; the two that have a login are among them. */
export interface SurveySchool {
  id: number;
  name: string;
  udise: string;
  block_id: number;
  school_type_id: number;
}

const HOME_STATE = 124;

/** Ids count the rows, codes are the department's: the surveys use the one here and the other there. */
const states = ['Verenia', 'Amaravel', 'Kaveri Nadu', 'Pennai Nadu', 'Vaigai Nadu'].map((state_name, index) => ({
  id: index + 1,
  state_code: HOME_STATE + index * 3,
  state_name,
}));
const countries = ['Home Country', 'Island Republic', 'Northern Kingdom', 'Gulf Emirate', 'Strait Federation'].map(
  (country_name, index) => ({ id: index + 1, country_code: 1078 + index * 5, country_name }),
);

const kinds: [name: string, school_type_id: number][] = [
  ['Panchayat Union Primary School', 1],
  ['Government High School', 1],
  ['Aided Middle School', 2],
  ['Matriculation School', 3],
  ['Partially Aided Primary School', 4],
  ['Central School', 5],
  ['School of another kind', 6],
];

const schoolsOfBlock = ({ id: block_id, name }: (typeof blocks)[number]): SurveySchool[] =>
  kinds.map(([kind, school_type_id], index) => ({
    id: block_id * 1000 + index,
    name: `${kind}, ${name}`,
    udise: `9002${block_id}0${String(index).padStart(4, '0')}`,
    block_id,
    school_type_id,
  }));

const villages = ['Kizhur', 'Melur', 'Puthur'];
const localBodies = blocks.flatMap(({ id, name }) =>
  villages.map((village, index) => ({ BlkId: id, LoclBodyCode: String(id * 10 + index), Name: `${village} ${name}` })),
);
const habitations = localBodies.flatMap(({ LoclBodyCode }) =>
  ['North Street', 'Colony', 'Lake Side'].map((Name, index) => ({
    LocalBodyId: Number(LoclBodyCode),
    HabitCode: Number(LoclBodyCode) * 10 + index,
    Name,
  })),
);

const institutes = districts.flatMap(({ id, name }) => [
  { id: id * 10 + 1, institute_id: 1, institute_name_address: `Government Polytechnic, ${name}` },
  { id: id * 10 + 2, institute_id: 2, institute_name_address: `Industrial Training Institute, ${name}` },
]);

const countryFile = () => ({
  country: countries,
  state: states,
  district: districts.map(({ id, name, tamil_name }) => ({
    disid: id,
    district_name: name,
    district_name_tamil: tamil_name,
  })),
});
const habitationFile = () => ({
  block: blocks.map(({ id, district_id, name }) => ({ district_id, blkid: String(id), block_name: name })),
  localbodycode: localBodies,
  habitation: habitations,
});
const asMaster = ({ id, name, udise }: SurveySchool) => ({ school_id: id, school_name: name, udise_code: udise });

/** Special training: places without a code, and schools that take children in. */
const trainingFile = (schools: SurveySchool[]) => ({
  rstclocation: villages.map((village, index) => ({ id: index + 1, rstc_location: `Training centre, ${village}` })),
  spltrainingcenter: schools.filter(({ school_type_id }) => school_type_id === 1).map(asMaster),
  udise_36: schools.filter(({ school_type_id }) => school_type_id === 2).map(asMaster),
});

/** Places from country to habitation, and the schools of every block. */
export const surveyPlaces = room({
  data: (of): SurveySchool[] => [...of(wholeSchools), ...blocks.flatMap(schoolsOfBlock)],
  open({ ulor, files }, schools) {
    const inBlock = (id: unknown) => schools.filter(({ block_id }) => block_id === Number(id));

    ulor.get('/OoscBlockList', ({ query }) => {
      const own = blocks.filter(({ district_id }) => String(district_id) === query['Dist_id']);
      return own.length
        ? ok(own.map(({ id, name }) => ({ block_id: id, block_name: name })))
        : refuse('No such district');
    });
    ulor.get('/OoscSchoolList', ({ query }) => {
      const rows = inBlock(query['Blk_id']).map(({ id, name, school_type_id }): Row => ({
        school_id: id,
        school_name: name,
        school_type_id: String(school_type_id),
        school_type: kinds.find(([, type]) => type === school_type_id)?.[0],
      }));
      return rows.length ? ok(rows) : refuse('No schools');
    });

    Object.assign(files.data, {
      'osc_detail_master_country.json': countryFile,
      'osc_detail_master_habitation.json': habitationFile,
      'osc_detail_master_institute.json': () => ({ institute: institutes }),
      'osc_detail_master_udise.json': () => trainingFile(schools),
      'tevo_master_collegelist.json': () =>
        institutes.map(({ id, institute_name_address }) => ({
          id,
          district_id: Math.floor(id / 10),
          institutename: institute_name_address,
        })),
    });
    for (const { id } of blocks) {
      files.data[`master_json/${id}-blkwise_school.json`] = () =>
        inBlock(id).map((school) => ({ ...asMaster(school), block_id: String(id) }));
    }
  },
});
