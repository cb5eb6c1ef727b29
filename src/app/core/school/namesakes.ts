/** The names that several in a list have. A number beside them tells who is who. */
export function namesakes(names: readonly string[]): ReadonlySet<string> {
  const known = new Set<string>();
  return new Set(names.filter((name) => known.has(name) || !known.add(name)));
}
