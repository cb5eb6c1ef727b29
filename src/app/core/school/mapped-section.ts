/** A class section mapped to a physical-education teacher, as in "7-B-35": class, section and number of pupils. */
export function mappedSection(piece: string): { classId?: string; section?: string; strength: string } {
  const [, classId, section, strength = ''] = /^\s*(\w+)-(.*?)(?:-(\d*))?\s*$/.exec(piece) ?? [];
  return { classId, section, strength };
}

export const mappedPieces = (sections: unknown): string[] =>
  String(sections ?? '')
    .split(',')
    .filter((piece) => piece.trim());
