import { OWN_STAFF, ownSections, schoolSections, staffMember, teachesNone } from './section-lists';

const file = {
  classlist: [
    { class_id: 6, section: 'A' },
    { class_id: '6', section: 'B' },
    { class_id: 7, section: 'B' },
    { class_id: 10, section: 'A' },
    { class_id: 13, section: 'A' },
  ],
  class_info: [
    { class: 'lkg', class_id: 1 },
    { class: '10', class_id: 4 },
    { class: '6', class_id: 2 },
    { class: 7, class_id: 3 },
  ],
  teacherlist: [{ teacher_id: 1, class: '7-B,6-A,6-B,6-A,9-C' }],
  non_teaching_staff_list: [{ teacher_id: 2, class: 0 }],
  Deputation_teacherlist: [{ teacher_id: '3', class: '13-A' }],
};
const names = (rows: any[]) => rows.map(({ class_id, section }) => `${class_id}${section}`).join(' ');

it('offers the sections that somebody teaches, once each, without the pre-primary ones', () => {
  expect(names(ownSections(file, staffMember(file, '1')))).toBe('6A 6B 7B');
  expect(ownSections(file, staffMember(file, 3))).toEqual([]);
  expect(ownSections(file, staffMember(file, 4))).toEqual([]);
  expect(staffMember(file, 3, OWN_STAFF)).toBeUndefined(); // deputed
});

it('knows who teaches no class', () => {
  expect([0, '0', '', undefined].every((taught) => teachesNone({ class: taught }))).toBe(true);
  expect(teachesNone(staffMember(file, 3)!)).toBe(false);
});

it('offers a school its classes in its own order', () => {
  expect(names(schoolSections(file))).toBe('6A 6B 7B 10A');
});
