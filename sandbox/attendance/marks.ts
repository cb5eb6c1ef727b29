import { room, type Row } from '../department/room.ts';

const markFields = `
  ATT_EPK: String, ATT_ESK: String, CLASS: String, EDate: String, EUser: String, LAT: Degrees, LOG: Degrees,
  PRST_ABST: String, SECTION: String, UDISE_CODE: String, ATT_EPK1: String`;

const summaryFields = `
  EATT_MON_EPK: String, EATT_MON_ESK: String, Class: String, EDate: String, EUser: String, ETotal: Int,
  Section: String, Status: String, EStuTotalPresent: Int, EStupresentBoys: Int, EStupresentGirls: Int,
  EStuTotalAbsent: Int, EStuabsentBoys: Int, EstuabsentGirls: Int, EStuTotalNA: Int, EStuNAPresent: Int,
  EStuNAAbsent: Int`;

/** The attendance store. A mark or summary sent again replaces the one with its key. */
export const marks = room({
  /** The day's marks of pupils and staff, and the day summaries of class sections, each by its key. */
  data: () => ({ marks: new Map<string, Row>(), summaries: new Map<string, Row>() }),
  open({ graphql }, { marks, summaries }) {
    graphql(
      'default',
      `extend type Mutation { createEATTENDANCE(input: CreateEATTENDANCEInput!): EATTENDANCE }
     scalar Degrees
     type EATTENDANCE { ${markFields} }
     input CreateEATTENDANCEInput { ${markFields} }`,
      {
        createEATTENDANCE({ input }) {
          marks.set(`${input.ATT_EPK} ${input.ATT_ESK}`, input);
          return input;
        },
      },
    );

    graphql(
      'endpoint2',
      `extend type Mutation { createEATTENDMON(input: CreateEATTENDMONInput!): EATTENDMON }
     type EATTENDMON { ${summaryFields} }
     input CreateEATTENDMONInput { ${summaryFields} }`,
      {
        createEATTENDMON({ input }) {
          summaries.set(`${input.EATT_MON_EPK} ${input.EATT_MON_ESK}`, input);
          return input;
        },
      },
    );

    graphql(
      'endpoint9',
      `extend type Query {
       queryEATTENDANCESByattendancedetailsidx(ATT_EPK1: String!, EDate: String!, first: Int!): Marks
     }
     scalar Degrees
     type Marks { items: [EATTENDANCE] }
     type EATTENDANCE { ${markFields} }`,
      {
        queryEATTENDANCESByattendancedetailsidx: ({ ATT_EPK1, EDate, first }) => ({
          items: [...marks.values()]
            .filter((mark) => mark['ATT_EPK1'] === ATT_EPK1 && mark['EDate'] === EDate)
            .slice(0, first),
        }),
      },
    );
  },
});
