import type { VolunteerSearchRow } from '../../src/app/core/api/volunteer.ts';
import { blocks, districts } from '../core/places.ts';
import { ok, refuse, room } from '../department/room.ts';

export interface Volunteer {
  id: number;
  name: string;
  phone: string;
  address?: string;
  pincode?: number;
  habitation: string;
  block_id: number;
  /** The teacher who looks after the centre. */
  teacher_id: number;
  /** The centre's evaluation: 1 not begun, 2 completed, 3 begun. */
  evaluation: 1 | 2 | 3;
  /** Sends a photo of the centre every day; the others mark no attendance. */
  sendsPhotos: boolean;
  /** Bank details: 1 to be verified, 2 verified. */
  bank: 1 | 2;
  /** Has left the centre; some that did have no last working date. */
  left?: { on: string };
  leader?: 'chosen' | 'final';
}

type Plan = [name: string, ...numbers: [teacher: number, block: number], about: Partial<Volunteer>];

const TEACHER = 1002;
const OFFICER = 9001;

const plans: Plan[] = [
  ['Amudha Selvaraj', TEACHER, 11, { address: '3/14, Temple Street', evaluation: 1 }],
  ['Balaji Murugesan', TEACHER, 11, { address: '7, Mill Road', evaluation: 2, bank: 2, leader: 'chosen' }],
  ['Kayalvizhi Ramanathan', TEACHER, 11, { address: '22/B, Pond Street (West)', evaluation: 3, leader: 'final' }],
  ['Selvi K', TEACHER, 11, { address: '1, School Street', evaluation: 1, sendsPhotos: false }],
  ['Selvi K', TEACHER, 11, { address: '48, School Street', evaluation: 2, bank: 2 }],
  [
    'Muthulakshmi Balasubramaniyan Chidambaranathan',
    TEACHER,
    12,
    {
      address: '112/4A, Old Post Office Street, near the Pillaiyar temple, Kunnam Pudur North Extension',
      habitation: 'குன்னம் புதூர் வடக்கு விரிவாக்கப் பகுதி',
      left: { on: '2024-02-29' },
    },
  ],
  ['Dinesh Kumar P', TEACHER, 11, { sendsPhotos: false, left: { on: '0000-00-00' } }],
  ['Oviya Thangaraj', OFFICER, 11, { address: '5, Railway Feeder Road', leader: 'chosen', left: { on: '' } }],
  ['Pandian Veerappan', OFFICER, 11, { address: '9, Market Street', evaluation: 2, bank: 2 }],
  ['Revathi Anbazhagan', 2002, 31, { address: '17, River Street', habitation: 'Vayalur' }],
];

/** No phone number begins with 5: nobody real is ever called. */
const volunteer = ([name, teacher_id, block_id, about]: Plan, index: number): Volunteer => ({
  id: 70101 + index,
  name,
  phone: String(5200400101 + index * 1013),
  pincode: about.address ? 600301 + index : undefined,
  habitation: 'Poonthottam',
  block_id,
  teacher_id,
  evaluation: 1,
  sendsPhotos: true,
  bank: 1,
  ...about,
});

export const districtOf = ({ block_id }: Volunteer) => {
  const block = blocks.find(({ id }) => id === block_id)!;
  return districts.find(({ id }) => id === block.district_id)!;
};

/** Who runs the centres after school. Each has come to another point in what the scheme asks of them. */
export const volunteers = room({
  data: () => plans.map(volunteer),
  open({ ulor }, volunteers) {
    ulor.get('/HvbVolSrchAllDist', ({ query: { GroupId, VolntrId, MblNo } }) => {
      const found = volunteers.find(({ id, phone }) => (MblNo ? phone === MblNo : String(id) === VolntrId));
      if (!found || GroupId !== '2') return refuse('No volunteer found');
      const row: VolunteerSearchRow = {
        Name: found.name,
        PhoneNo: MblNo ? found.phone : Number(found.phone),
        Address: found.address ?? null,
        Pincode: found.pincode,
        VolunteerId: found.id,
        VolDistrictName: districtOf(found).name,
        Habitation: found.habitation,
      };
      return ok([row]);
    });
  },
});
