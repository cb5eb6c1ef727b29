import { Code, Row } from '../http/envelope';
import { classLabel } from './class-label';
import { mappedPieces, mappedSection } from './mapped-section';
import { columnsOf } from '../storage/schema';

/** Of `petstudentstatus`, the results of the battery test: what was entered here and the server hasn't accepted yet. */
export const UNSENT = "status = 2 AND ifnull(value, '') <> ''";

/** The rows of `petSchoolList`, from the schools mapped to a physical-education teacher. */
export const peSchools = (schools: readonly Row[]) =>
  schools.map((row) => [null, ...columnsOf('petSchoolList').map((column) => row[column])]);

/** The rows of `petClassList`: each school names its sections and their strengths, as in "6-A-40,7-B-35". */
export const peSections = (schools: readonly Row[], username: Code, day: string) =>
  schools.flatMap((row) =>
    mappedPieces(row['MapedClsSec']).map((piece) => {
      const { classId, section, strength } = mappedSection(piece);
      return [null, row['AssiSchlId'], username, classId, section, strength, classLabel(classId), '', day, ''];
    }),
  );
