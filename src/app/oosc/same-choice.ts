/** The same list, or the same child, also when a code came as text. */
export const sameChoice = (a: unknown, b: unknown) => nameOf(a) === nameOf(b);

const nameOf = (choice: unknown) =>
  JSON.stringify(choice, (_, part) => (typeof part === 'object' ? part : String(part)));
