/*
 * Answers the app's question about its newest version over GraphQL. The version comes from the
 * same settings that the app's own code reads.
 */
import settings from '../../src/assets/settings.json' with { type: 'json' };
import { room } from '../department/room.ts';

/** The newest version of the app; a later one than the installed one forces an update. */
export const version = room({
  data: () => ({ Version: settings.appVersion, release_notes: 'Small improvements' }),
  open({ graphql }, newest) {
    graphql(
      'endpoint7',
      `
        extend type Query {
          getMobileversion(ref_active: String!, refId: Int!): MobileVersion
        }
        type MobileVersion {
          Version: String
          refId: Int
          ref_active: String
          referenceappname: String
          release_notes: String
          title: String
          versionId: Int
        }
      `,
      {
        // `newest` is spread last, so its version and notes win over anything before it. `asked`
        // sends back `ref_active` and `refId`, which the answer type also contains.
        getMobileversion: (asked) => ({
          ...asked,
          referenceappname: 'School app',
          title: 'School app',
          versionId: 1,
          ...newest,
        }),
      },
    );
  },
});
