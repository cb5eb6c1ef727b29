/*
 * Keeps one record for each school and day in a map and lets GraphQL clients read or write it by
 * `eschId`. The map starts with today's record of the first school, so that school is found at
 * once while others get null until they create theirs.
 */
import type { ClassField, SchoolDay } from '../../src/app/core/api/attendance.ts';
import { schools } from '../core/school.ts';
import { day } from '../department/dates.ts';
import { room } from '../department/room.ts';

/**
 * Fifteen names: three before class 1, then `c1` to `c12`. The schema and the sample record both
 * draw on this list, so they can't drift apart.
 */
const levels = ['Prkg', 'lkg', 'ukg', ...Array.from({ length: 12 }, (_, i) => `c${i + 1}`)];

const fields = `
  eschId: String, edate: String, edate1: String, schId: String, udisecode: String, euser: String, partial_yn: String,
  ${levels.map((level) => `${level}: Int`).join(', ')}, reason: String, isactive: String`;

/** Whether the schools work today, by school and day. The first school has said so already. */
export const schoolDays = room({
  data(of) {
    const [{ id, udise }] = of(schools);
    const days = new Map<string, SchoolDay>();
    // The map key must equal `eschId`, because the query looks records up by it.
    days.set(`${id}#${day()}`, {
      eschId: `${id}#${day()}`,
      edate: day(),
      edate1: day(),
      schId: String(id),
      udisecode: udise,
      euser: udise,
      partial_yn: '1',
      ...(Object.fromEntries(levels.map((level) => [level, 0])) as Record<ClassField, number>),
      reason: '',
      isactive: '1',
    });
    return days;
  },
  open({ graphql }, days) {
    graphql(
      'endpoint5',
      `extend type Query { getAttendanceschoolopen(eschId: String!): Attendanceschoolopen }
     extend type Mutation {
       createAttendanceschoolopen(input: CreateAttendanceschoolopenInput!): Attendanceschoolopen
     }
     type Attendanceschoolopen { ${fields} }
     input CreateAttendanceschoolopenInput { ${fields} }`,
      {
        getAttendanceschoolopen: ({ eschId }) => days.get(eschId) ?? null,
        createAttendanceschoolopen({ input }) {
          // Creating a record again for the same school and day replaces the earlier one without
          // an error.
          days.set(input.eschId, input);
          return input;
        },
      },
    );
  },
});
