import { Code } from '../http/envelope';

const LABELS = ['I', 'II', 'III', 'IV', 'V', 'VI', 'VII', 'VIII', 'IX', 'X', 'XI', 'XII', 'LKG', 'UKG', 'PREKG'];

/** Classes 1 to 12 in Roman numerals, 13 to 15 by the name of the pre-primary class. */
export const classLabel = (id: Code): string => LABELS[Number(id) - 1] ?? String(id ?? '');

/** Whose page it is, below its heading: "VII - B". */
export const sectionName = (classId: Code, section: Code): string | undefined =>
  Number(classId) && section ? `${classLabel(classId)} - ${section}` : undefined;
