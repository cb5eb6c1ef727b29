/*
 * Generates two sample schools with sections, pupils and staff, and offers them to other rooms as
 * shared data. A `Plan` goes into `buildSchool`, which draws names, phone numbers and flags from a
 * generator seeded with the school's id, so every start gives the same people. The lookup
 * functions below work on the finished schools, and the room also publishes two roster files per
 * school for the app to download. The order of the random draws matters: an additional draw shifts
 * everything that is drawn after it.
 */
import { listOf, room } from '../department/room.ts';
import { boys, girls, initials } from './names.ts';

export interface Pupil {
  id: number;
  user_id: number;
  name: string;
  tamil_name: string;
  gender: 'Male' | 'Female';
  phone_number: string;
  class_studying_id: number;
  class_section: string;
  cwsn_yn: 'Yes' | 'No';
  /** Has a free place under the right-to-education rules. */
  rte: boolean;
}

export interface Staff {
  teacher_id: number;
  teacher_name: string;
  gender: 'Male' | 'Female';
  mbl_nmbr: string;
  /**
   * 1 for teaching and 2 for other staff, derived from `Designation_id` by `isTeaching`.
   */
  category_id: number;
  category_name: string;
  Designation_id: number;
  Designation: string;
  /** Sections taught, as "6-A,7-B", or 0. */
  class: string | 0;
}

/**
 * `class_id` and `section` together are what a pupil's `class_studying_id` and `class_section`
 * refer to.
 */
export interface Section {
  school_key_id: number;
  class_id: number;
  section: string;
  school_medium_id: number;
}

/** Media of instruction. */
export const TAMIL = 16;
export const ENGLISH = 19;

/** Numbers between 0 and 1, the same ones at every start. */
function randomNumbers(seed: number) {
  // The seed must not be 0 or a multiple of 2147483647, or every number would be 0. Otherwise
  // results stay strictly between 0 and 1, so `pick` never runs past the end of a list.
  return () => {
    // The product stays below 2^53, so it is exact. Seed 4101 becomes 197959371, which gives about
    // 0.092.
    seed = (seed * 48271) % 2147483647;
    return seed / 2147483647;
  };
}

/** Class 13 is LKG, 14 UKG, 15 pre-KG. */
const classNames: Record<number, string> = { 13: 'lkg', 14: 'ukg', 15: 'prkg' };

interface Plan {
  /**
   * Also the seed of the school's random numbers and the prefix of its pupils' ids, so it must be
   * unique.
   */
  id: number;
  udise: string;
  name: string;
  tamil_name: string;
  /** Section names of each class, from class 1 to class 15. */
  classes: string[];
  pupilsPerSection: number;
  /**
   * Staff are numbered upwards from here in the order of `staff`; the ranges of two schools must
   * not overlap, as these numbers are login names.
   */
  firstStaffNumber: number;
  staff: StaffPlan[];
}

/**
 * What is left in `about` (id, UDISE code and both names) is copied into the finished school as it
 * is.
 */
function buildSchool({ classes, pupilsPerSection, firstStaffNumber, staff, ...about }: Plan) {
  const random = randomNumbers(about.id);
  const pick = <T>(list: T[]) => list[Math.floor(random() * list.length)];
  // No phone number begins with 5: nobody real is ever called.
  const phone = () => `5${String(Math.floor(random() * 1e9)).padStart(9, '0')}`;

  // One letter is one section: "AB" at index 0 gives 1-A and 1-B. An empty text would give a class
  // without sections.
  const sections = classes.flatMap((names, index) =>
    names.split('').map((section): Section => {
      // Only section B is taught in English; C, D and E of the large school are Tamil like A.
      const school_medium_id = section === 'B' ? ENGLISH : TAMIL;
      return { school_key_id: about.id, class_id: index + 1, section, school_medium_id };
    }),
  );

  // Runs on across all sections, so ids are unique within the school.
  let count = 0;
  const pupils = sections.flatMap(({ class_id, section }) =>
    Array.from({ length: pupilsPerSection }, (): Pupil => {
      count += 1;
      // The first draw for each pupil. For school 4101 it is about 0.092, so the first pupil is a
      // girl.
      const gender = random() < 0.5 ? 'Female' : 'Male';
      const [name, tamilName] = pick(gender === 'Female' ? girls : boys);
      const [initial, tamilInitial] = pick(initials);
      // The first pupil of school 4101 gets id 41010001 and user_id 4101000001. More than 10000
      // pupils would run into the ids of school 4102; the large school has 15 * 5 * 40 = 3000.
      return {
        id: about.id * 10000 + count,
        user_id: about.id * 1000000 + count,
        name: `${name} ${initial}`,
        tamil_name: `${tamilName} ${tamilInitial}`,
        gender,
        phone_number: phone(),
        class_studying_id: class_id,
        class_section: section,
        cwsn_yn: random() < 0.03 ? 'Yes' : 'No',
        rte: random() < 0.25,
      };
    }),
  );

  // Runs after all pupils are made, so a change in the number of pupils also changes the phone
  // numbers of staff.
  const staffMember = (index: number, [name, gender, post, designation, taught]: StaffPlan): Staff => ({
    teacher_id: firstStaffNumber + index,
    teacher_name: name,
    gender,
    mbl_nmbr: phone(),
    category_id: isTeaching(post) ? 1 : 2,
    category_name: isTeaching(post) ? 'Teaching' : 'Non Teaching',
    Designation_id: post,
    Designation: designation,
    class: taught,
  });

  return {
    ...about,
    district_id: 1,
    district_name: 'Kurinji',
    block_id: 11,
    block_name: 'Thenmalai',
    low_class: 1,
    high_class: 12,
    /** Category 5: up to class 12. */
    catty_id: 5,
    cate_id: 3,
    /** Type 1: a government school. */
    school_type_id: 1,
    manage_id: 1,
    sections,
    pupils,
    staff: staff.map((member, index) => staffMember(index, member)),
  };
}

/**
 * Inferred from the builder, so a field added there is at once part of the type.
 */
export type School = ReturnType<typeof buildSchool>;

type StaffPlan = [name: string, gender: Staff['gender'], post: number, designation: string, taught: string | 0];

/**
 * Splits the posts used below: 11 to 41 teach, 61 to 65 do not.
 */
const isTeaching = (post: number) => post < 60;

const staff: StaffPlan[] = [
  ['Selvam M', 'Male', 26, 'Head Master', 0],
  ['Kavitha R', 'Female', 41, 'Secondary Grade Teacher', '1-A,1-B,2-A,3-A,4-A,5-A'],
  ['Anbu K', 'Male', 11, 'Graduate Teacher', '6-A,7-A,7-B,8-A'],
  ['Valli S', 'Female', 37, 'Physical Education Teacher', '9-A'],
  ['Chitra P', 'Female', 41, 'Secondary Grade Teacher', '2-B,3-B'],
  ['Durai V', 'Male', 41, 'Secondary Grade Teacher', '4-B,5-B'],
  ['Ezhil N', 'Female', 41, 'Secondary Grade Teacher', '1-A'],
  ['Fathima A', 'Female', 41, 'Secondary Grade Teacher', '13-A,14-A,15-A'],
  ['Gunasekar T', 'Male', 11, 'Graduate Teacher', '6-B,8-B'],
  ['Hema D', 'Female', 11, 'Graduate Teacher', '9-A,10-A'],
  ['Iniyan G', 'Male', 11, 'Graduate Teacher', '8-A,9-A'],
  ['Jothi M', 'Female', 11, 'Graduate Teacher', '6-A,6-B'],
  ['Kannan B', 'Male', 11, 'Graduate Teacher', '7-A,10-A'],
  ['Latha E', 'Female', 36, 'Post Graduate Teacher', '11-A'],
  ['Mohan R', 'Male', 36, 'Post Graduate Teacher', '12-A'],
  ['Nirmala K', 'Female', 36, 'Post Graduate Teacher', '11-A,12-A'],
  ['Oviyan S', 'Male', 18, 'Drawing Teacher', '6-A,7-A,8-A,9-A'],
  ['Pushpa V', 'Female', 11, 'Graduate Teacher', '7-B,8-B'],
  ['Ramesh P', 'Male', 36, 'Post Graduate Teacher', '11-A,12-A'],
  ['Sumathi N', 'Female', 11, 'Graduate Teacher', 0],
  ['Thangam A', 'Female', 61, 'Junior Assistant', 0],
  ['Uma T', 'Female', 62, 'Record Clerk', 0],
  ['Velu G', 'Male', 63, 'Office Assistant', 0],
  ['Wilson J', 'Male', 64, 'Watchman', 0],
  ['Yamuna B', 'Female', 65, 'Noon Meal Organiser', 0],
];

/**
 * A function, so the schools are built only when the room's data is made, after `staff` and
 * `isTeaching` exist.
 */
const sampleSchools = () => [
  buildSchool({
    id: 4101,
    udise: '90010200301',
    name: 'Government Higher Secondary School, Poonthottam',
    tamil_name: 'அரசு மேல்நிலைப் பள்ளி, பூந்தோட்டம்',
    classes: ['AB', 'AB', 'AB', 'AB', 'AB', 'AB', 'AB', 'AB', 'A', 'A', 'A', 'A', 'A', 'A', 'A'],
    pupilsPerSection: 17,
    firstStaffNumber: 1001,
    staff,
  }),
  buildSchool({
    id: 4102,
    udise: '90010200302',
    name: 'Government Higher Secondary School, Perunagar',
    tamil_name: 'அரசு மேல்நிலைப் பள்ளி, பெருநகர்',
    classes: Array(15).fill('ABCDE'),
    pupilsPerSection: 40,
    firstStaffNumber: 2001,
    staff: staff.filter(([, , post]) => isTeaching(post)),
  }),
];

/**
 * Accepts a number or text; a missing or unreadable id becomes NaN and finds nothing.
 */
export const findSchool = (schools: readonly School[], id: unknown) =>
  schools.find((school) => school.id === Number(id));

/** Pupils of a class, or of one of its sections. */
export const pupilsOf = (school: School, classId: number | string, section?: string) =>
  school.pupils.filter(
    (pupil) =>
      pupil.class_studying_id === Number(classId) && (section === undefined || pupil.class_section === section),
  );

/** The two files about a school that the app keeps on the device. */
const rosterFiles = (school: School) => ({
  // A function, which the CDN calls at each download, so the file shows the pupils as they are
  // then. Fields set to undefined drop out of the JSON.
  [`korva_attd_${school.id}_1.json`]: () => ({
    studentlist: school.pupils.map((pupil) => ({ ...pupil, tamil_name: undefined, rte: undefined })),
  }),
  [`korva_attd_${school.id}_2.json`]: () => {
    // A class has a row for each section; the set keeps each class once, in order of first
    // appearance.
    const classIds = [...new Set(school.sections.map((row) => row.class_id))];
    return {
      classlist: school.sections,
      teacherlist: school.staff.filter((member) => member.category_id === 1),
      non_teaching_staff_list: listOf(school.staff.filter((member) => member.category_id !== 1)),
      Deputation_teacherlist: listOf(),
      class_info: classIds.map((class_id) => ({ class_id, class: classNames[class_id] ?? String(class_id) })),
      students_count_list: classIds.map((class_id) => ({
        class_id,
        section: sectionsOf(school, class_id).join(','),
        students: pupilsOf(school, class_id).length,
      })),
    };
  },
});

export const sectionsOf = (school: School, classId: number) =>
  school.sections.filter((row) => row.class_id === classId).map((row) => row.section);

/** The schools with their sections, pupils and staff. */
export const schools = room({
  data: sampleSchools,
  // Adds to the shared `files.data` object that the CDN looks names up in, rather than replacing
  // it.
  open({ files }, schools) {
    for (const school of schools) Object.assign(files.data, rosterFiles(school));
  },
});
