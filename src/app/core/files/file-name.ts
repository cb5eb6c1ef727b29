/** The extension is what follows the last dot, the name all before it. */
export function splitName(name: string): { filename: string; ext: string } {
  const dot = name.lastIndexOf('.');
  return dot < 0 ? { filename: name, ext: '' } : { filename: name.slice(0, dot), ext: name.slice(dot + 1) };
}

/** In small letters. */
export const extensionOf = (name: string) => splitName(name).ext.toLowerCase();
