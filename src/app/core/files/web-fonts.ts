export interface WebFont {
  family: string;
  weight: number;
  /** Under assets/fonts/. */
  file: string;
}

/**
 * Loads fonts for the page and gives them as CSS that holds them, for pictures of the page: these see no other. A font
 * that can't be had is left away, and the text stands in the next one of its family list.
 */
export async function loadFonts(fonts: readonly WebFont[]): Promise<string> {
  const rules = await Promise.all(
    fonts.map(async ({ family, weight, file }) => {
      try {
        const answer = await fetch(`assets/fonts/${file}`);
        if (!answer.ok) return '';
        const data = await answer.arrayBuffer();
        document.fonts.add(await new FontFace(family, data, { weight: String(weight) }).load());
        const source = `data:font/woff2;base64,${base64(new Uint8Array(data))}`;
        return `@font-face { font-family: ${family}; font-weight: ${weight}; src: url(${source}) format('woff2'); }`;
      } catch {
        return '';
      }
    }),
  );
  return rules.join('\n');
}

const base64 = (bytes: Uint8Array) => btoa(Array.from(bytes, (byte) => String.fromCharCode(byte)).join(''));
