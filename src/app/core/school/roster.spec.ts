import { ownRoster, rosterOf } from './roster';

const section = (class_id: unknown, name: unknown) => ({ school_key_id: 5, class_id, section: name });
const pupil = (name: string, class_studying_id: unknown, class_section: string) => ({
  name,
  class_studying_id,
  class_section,
});
const teacher = (teacher_id: unknown, taught?: unknown) => ({ teacher_id, class: taught });

const pupils = [
  pupil('Anbu', '6', 'A'),
  pupil('Banu', 7, 'B'),
  pupil('Chitra', 6, 'A'),
  pupil('Deva', 6, 'A '),
  pupil('Eli', 9, '1'),
];
const school = {
  classlist: [section(7, 'B'), section('6', 'A'), section(8, 'A-1'), section(9, 'C '), section(9, 1)],
  teacherlist: [
    teacher(11, '6-A,7-B'),
    teacher(12, 0),
    teacher(13, '10-A,7-B,7-B'),
    teacher(14, '8-A-1, 9-C '),
    teacher(15),
    teacher(16, '9-1'),
  ],
  non_teaching_staff_list: [teacher('21', '')],
  Deputation_teacherlist: [teacher(31, '6-A')],
};

describe('The school roster', () => {
  const whole = rosterOf({ studentlist: pupils }, school)!;

  it.each([
    ['two sections, in the order taught', '11', ['6A', '7B'], ['Anbu', 'Chitra', 'Banu']],
    ['none', 12, [], []],
    ['one that the school lacks, and one named twice', 13, ['7B'], ['Banu']],
    ['a name with a dash, and one with a blank', 14, ['8A-1', '9C '], []],
    ['nothing said', 15, [], []],
    ['a number for a name', 16, ['91'], ['Eli']],
    ['other staff', 21, [], []],
  ])('for a member of staff with %s', (_, id, sections, names) => {
    const own = ownRoster(whole, id);
    expect(own?.sections.map((row) => `${row['class_id']}${row['section']}`)).toEqual(sections);
    expect(own?.pupils.map((row) => row['name'])).toEqual(names);
    expect(own?.staff).toHaveLength(7);
  });

  it('knows no staff on deputation', () => {
    expect(ownRoster(whole, 31)).toBeUndefined();
  });

  it('is nothing when a list is missing, but may have an empty one', () => {
    expect(rosterOf({ studentlist: pupils }, { ...school, non_teaching_staff_list: null })?.staff).toHaveLength(6);
    expect(rosterOf({}, school)).toBeUndefined();
    expect(rosterOf({ studentlist: pupils }, { ...school, non_teaching_staff_list: undefined })).toBeUndefined();
  });
});
