import { Row } from '../../core/http/envelope';

export const PUPILS_PER_GROUP = 40;

/** A class comes as a number or as text, as in "06". */
export const isArtClass = (cls: unknown) => [6, 7, 8, 9].includes(parseInt(String(cls), 10));

/** The pupils of classes 6 to 9, whom the art programme is for; undefined when there is no list of pupils. */
export function artPupils(pupilFile: Row | undefined): Row[] | undefined {
  const pupils = pupilFile?.['studentlist'];
  return Array.isArray(pupils) ? pupils.filter((row) => isArtClass(row['class_studying_id'])) : undefined;
}

export const groupsFor = (pupils: number) => Math.ceil(pupils / PUPILS_PER_GROUP);
