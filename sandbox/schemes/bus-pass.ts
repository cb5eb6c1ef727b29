import type {
  BusPassApplicant,
  BusPassApplication,
  BusPassApproval,
  BusPassChallan,
  BusPassClassList,
  BusPassClassRow,
  BusPassForm,
  BusPassForms,
  BusPassPupil,
} from '../../src/app/core/api/schemes.ts';
import settings from '../../src/assets/settings.json' with { type: 'json' };
import { schools, type Pupil, type School } from '../core/school.ts';
import { newId, ok, refuse, room } from '../department/room.ts';
import { pupilsAsked, schoolBy } from './schemes.ts';

/** A passport photo, in a colour of its own for each pupil. */
const photo = (number: number) =>
  `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 35 45" width="350" height="450"><path fill="hsl(${(number * 47) % 360} 45% 80%)" d="M0 0h35v45H0z"/><circle cx="17.5" cy="17" r="8" fill="#8d5a3b"/><path d="M9 15a8.5 8.5 0 0 1 17 0c-5-4-12-4-17 0z" fill="#222"/><path d="M3 45c0-12 7-17 14.5-17S32 33 32 45z" fill="#2176b9"/></svg>`;

const NEW_PHOTO = 'passport_photo.jpg';

/** A pupil's application, and what became of it. */
type Pass = BusPassApplication &
  Pick<BusPassPupil, 'AppliStatus' | 'HmRecive' | 'HmNwilSts' | 'status'> & { StudId: number; SchlId?: number };

/** What became of the first pupils' applications; the others have none. */
const states: Partial<Pass>[] = [
  { AppliStatus: 1, HmRecive: 1, FromResidBusStop: 'Temple Tank', ToSchoolBusStop: 'School Gate' },
  { AppliStatus: '1', HmRecive: 0, StudNewPhoto: NEW_PHOTO, FromResidBusStop: 'Old Mill', ToSchoolBusStop: 'Market 2' },
  { AppliStatus: 1, status: 'delivered', FromResidBusStop: 'Lake View', ToSchoolBusStop: 'School Gate' },
  { HmNwilSts: 1 },
  { StudPhoto: null },
];

const recordOf = ({ id, name, class_studying_id, class_section }: Pupil, index: number): Pass => ({
  IndxId: null,
  StudId: id,
  StudName: name,
  Cls_Sec: `${class_studying_id}-${class_section}`,
  Address: `${index + 3}/${(index % 4) + 1}`,
  StreetName: ['Temple Street', 'Gandhi Road (East)', 'Lake View Street'][index % 3],
  AreaVillage: 'Poonthottam',
  City: 'Kurinji',
  Pincode: 600000 + index,
  RoutNo: index % 2 ? null : '12,45,7',
  FromResidBusStop: null,
  ToSchoolBusStop: null,
  CheckRout: null,
  StudPhoto: `${id}.jpg`,
  StudNewPhoto: null,
  AppliStatus: 0,
  HmRecive: 0,
  HmNwilSts: 0,
  status: 'alloted',
});

function applicationsOf(school: School): Pass[] {
  const places = new Map<string, number>();
  return school.pupils
    .filter(({ class_studying_id }) => class_studying_id >= 6 && class_studying_id <= 12)
    .map((pupil) => {
      const section = `${pupil.class_studying_id}${pupil.class_section}`;
      const index = places.get(section) ?? 0;
      places.set(section, index + 1);
      const record = { ...recordOf(pupil, index), ...states[index] };
      return Number(record.AppliStatus) ? { ...record, IndxId: newId() } : record;
    });
}

const isApplied = ({ AppliStatus }: Pass) => Number(AppliStatus) === 1;

/** The pupils' applications for bus passes, in each of their states, and two challans. */
export const busPasses = room({
  data(of) {
    const [village] = of(schools);
    return {
      applications: of(schools).flatMap(applicationsOf),
      challans: [
        { from_appli_no: 'KP0001', to_appli_no: 'KP0014', total_appli: 14 },
        { from_appli_no: 'KP0101', to_appli_no: 'KP0109', total_appli: '9', date: '2020-01-01' },
      ].map((challan): BusPassChallan => ({ school_id: village.udise, school_name: village.name, ...challan })),
    };
  },
  open({ of, ulor, storage }, data) {
    const all = of(schools);
    storage.set(NEW_PHOTO, { bucket: settings.uploadsBucket, type: 'image/svg+xml', content: photo(5) });
    const recordFor = (id: unknown) => data.applications.find(({ StudId }) => String(StudId) === String(id));
    const filed = (schoolId: unknown) =>
      (schoolBy(all, schoolId)?.pupils ?? []).flatMap((pupil) => {
        const record = recordFor(pupil.id);
        return record && isApplied(record) ? { pupil, record } : [];
      });

    ulor.post('/BusPassStudList', ({ body }) => {
      const rows = pupilsAsked(all, body.records).flatMap((pupil): BusPassPupil[] => {
        const record = recordFor(pupil.id);
        if (!record) return [];
        const { AppliStatus, HmRecive, HmNwilSts, status } = record;
        const about = { name: pupil.name, studUlor: pupil.user_id, student_id: pupil.id };
        const place = { cls: pupil.class_studying_id, sec: pupil.class_section };
        return [{ ...about, ...place, AppliStatus, HmRecive, HmNwilSts, status }];
      });
      return rows.length ? ok(rows) : refuse('No Data Found');
    });

    ulor.get('/BusPassStudDetals', ({ query }) => {
      const record = recordFor(query['StudId']);
      return record ? ok([record]) : ok([]);
    });

    ulor.post('/SchemesBusPassDetalSave', ({ body }) => {
      const { ApplicantImage, StudId, ...application } = body.records;
      const record = recordFor(StudId);
      if (!record) return refuse('No such student');
      const IndxId = application.IndxId || newId();
      Object.assign(record, application, { IndxId, StudNewPhoto: ApplicantImage, AppliStatus: 1, HmNwilSts: 0 });
      return ok();
    });

    ulor.get('/getAWSS3Image', ({ query }) => {
      const number = /^Students_ulor\/(\d+)\.jpg$/.exec(query['path'])?.[1];
      if (!number) return refuse('No such file');
      return ok(`data:image/svg+xml,${encodeURIComponent(photo(Number(number)))}`);
    });

    /** A row for what is approved of a section, and one for what is not. */
    ulor.get('/SchemesBusPassHMGet', ({ query }) => {
      const applications = filed(query['SchlId']);
      const groups = Map.groupBy(
        applications,
        ({ pupil, record }) => `${pupil.class_studying_id}-${pupil.class_section}-${record.HmRecive ? 1 : 0}`,
      );
      const details = [...groups.values()].map((rows): BusPassClassRow => {
        const [{ pupil, record }] = rows;
        return {
          class_studying_id: String(pupil.class_studying_id),
          class_section: pupil.class_section,
          total_appli: String(rows.length),
          pending_appli_recived: record.HmRecive ? 0 : rows.length,
          status: record.HmRecive ? 2 : 0,
        };
      });
      const studentlist = applications.map(({ pupil, record }): BusPassApplicant => ({
        IndexId: record.IndxId,
        class_studying_id: pupil.class_studying_id,
        class_section: pupil.class_section,
      }));
      return ok({ details, studentlist } satisfies BusPassClassList);
    });

    ulor.post('/SchemesBusPassHMSave', ({ body }) => {
      for (const { IndexId } of body.records as BusPassApproval[]) {
        const record = data.applications.find(({ IndxId }) => IndxId === IndexId);
        if (record) record.HmRecive = 1;
      }
      return { dataStatus: 1 };
    });

    ulor.get('/SchemesBusPassDetalGet', ({ query }) => {
      const school = schoolBy(all, query['SchlId']);
      const challans = data.challans.filter(({ school_id }) => school_id === school?.udise);
      return challans.length ? ok(challans) : refuse('No Data Found');
    });

    ulor.get('/GetAppliListBySchl', ({ query }) => {
      const school = schoolBy(all, query['SchlId']);
      if (!school) return refuse('No such school');
      const ApplicationDetails = filed(school.id).map(({ pupil, record }): BusPassForm => ({
        ApplicationNo: `KP${String(record.IndxId).padStart(4, '0')}`,
        StudentName: pupil.name,
        Class: pupil.class_studying_id,
        Section: pupil.class_section,
        Door_Street: `${record.Address}, ${record.StreetName}`,
        Area: record.AreaVillage,
        Pincode: record.Pincode,
        JourneyFrom: record.FromResidBusStop,
        JourneyTo: record.ToSchoolBusStop,
        Photo: record.StudNewPhoto,
        old_photo: record.StudPhoto,
      }));
      const { district_name, udise: udise_code, name: school_name } = school;
      const address = '2, School Street, Poonthottam, Kurinji District';
      const SchoolDetails = [{ district_name, udise_code, school_name, address, office_mobile: '5000000000' }];
      return ok({ ApplicationDetails, SchoolDetails } satisfies BusPassForms);
    });
  },
});
