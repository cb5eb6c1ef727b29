import { Injectable } from '@angular/core';
import { patiently } from '../feedback/patiently';

/** Millimetres. */
const PAGE = { width: 210, height: 297 };
const MARGIN = 12;
const INNER = { width: PAGE.width - 2 * MARGIN, height: PAGE.height - 2 * MARGIN };

/** Phones draw nothing on a canvas of more than 16 million; the margins come on top. */
const MAX_PIXELS = 13_000_000;

/** Takes the place of a picture that can't be had. */
const NO_PICTURE = 'data:image/svg+xml,<svg xmlns="http://www.w3.org/2000/svg" width="1" height="1"/>';

/** What a block's look can consist of. With all that a browser knows, a report takes four times as long. */
const STYLES = `
  content display position inset z-index float visibility opacity transform box-sizing width height overflow margin
  padding flex flex-flow order gap justify-content justify-items align-items align-self vertical-align object-fit
  clip-path grid-template-columns grid-template-rows grid-auto-flow grid-area table-layout border-collapse border-spacing
  border-width border-style border-color border-radius box-shadow background color fill stroke stroke-width list-style
  font-family font-size font-weight font-style line-height letter-spacing white-space overflow-wrap word-break
  text-align text-indent text-decoration text-transform`
  .trim()
  .split(/\s+/);

/**
 * Makes A4 documents of blocks of the page, as pictures, so that every script comes out as the screen shows it. The
 * blocks must be shown (not `hidden`) while this runs.
 */
@Injectable({ providedIn: 'root' })
export class ReportPdfService {
  /**
   * A page for each block. Its picture, as many pixels wide as given, is drawn from the margins on in the page's full
   * size, so it ends beyond the page: the block is laid out within the part that shows. A long block gets a wider
   * picture, and so a smaller text.
   */
  async pages(blocks: readonly HTMLElement[], width: number): Promise<Blob> {
    const pictures: Picture[] = [];
    for (const block of blocks) {
      const inner = Math.floor((width * INNER.width) / PAGE.width);
      const content = await pictureOf(block, inner, { longest: INNER.height / INNER.width });
      const full = Math.round((width * content.width) / inner);
      const height = Math.max((full * PAGE.height) / PAGE.width, (content.height * PAGE.height) / INNER.height);
      pictures.push({ canvas: cut(content, 0, full, Math.ceil(height)), ...PAGE });
    }
    return documentOf(pictures);
  }

  /** One block on one page, as large as it fits and in the middle. Web fonts come as CSS that holds them. */
  async whole(block: HTMLElement, width: number, fontEmbedCSS?: string): Promise<Blob> {
    const canvas = await pictureOf(block, width, { pixelRatio: 2, fontEmbedCSS });
    const scale = Math.min(PAGE.width / canvas.width, PAGE.height / canvas.height);
    const size = { width: canvas.width * scale, height: canvas.height * scale };
    return documentOf([{ canvas, ...size, left: (PAGE.width - size.width) / 2, top: (PAGE.height - size.height) / 2 }]);
  }

  /** One block over as many pages as it takes, its proportions kept. */
  async flowing(block: HTMLElement): Promise<Blob> {
    const content = await pictureOf(block, 720, { pixelRatio: 2, patience: 30_000 }); // it may be signed
    const scale = INNER.width / content.width;
    const pictures: Picture[] = [];
    for (let top = 0; top < content.height;) {
      const height = pageEnd(content, top + Math.floor(INNER.height / scale)) - top;
      pictures.push({ canvas: cut(content, top, content.width, height), width: INNER.width, height: height * scale });
      top += height;
    }
    return documentOf(pictures);
  }
}

/** A canvas and its size on the page. */
interface Picture {
  canvas: HTMLCanvasElement;
  width: number;
  height: number;
  left?: number;
  top?: number;
}

async function documentOf(pictures: readonly Picture[]): Promise<Blob> {
  const { jsPDF } = await import('jspdf');
  const pdf = new jsPDF({ format: 'a4', unit: 'mm' });
  pictures.forEach(({ canvas, width, height, left = MARGIN, top = MARGIN }, i) => {
    if (i) pdf.addPage();
    pdf.addImage(canvas.toDataURL('image/jpeg', 0.92), 'JPEG', left, top, width, height);
  });
  return pdf.output('blob');
}

/** The block as it looks when it is so many pixels wide, or as much wider as keeps its height within the proportion. */
async function pictureOf(
  block: HTMLElement,
  width: number,
  { longest = Infinity, pixelRatio = 1, fontEmbedCSS = '', patience = 10_000 },
): Promise<HTMLCanvasElement> {
  const { toCanvas } = await import('html-to-image');
  const before = block.style.cssText;
  // Hidden overflow keeps the margins of the block's content within its height.
  const layOut = () =>
    (block.style.cssText = `${before}; width: ${width}px; min-width: ${width}px; max-width: none; overflow: hidden`);
  try {
    await Promise.all([...block.querySelectorAll('img')].map((img) => arrival(img, patience)));
    layOut();
    // What grows with the width never fits.
    for (let step = 0; step < 40 && block.scrollHeight > width * longest; step++) {
      width = Math.ceil(width * 1.04);
      layOut();
    }
    const height = block.scrollHeight;
    return await toCanvas(block, {
      width,
      height,
      pixelRatio: Math.min(pixelRatio, Math.sqrt(MAX_PIXELS / (width * height))),
      backgroundColor: 'white',
      ...(fontEmbedCSS ? { fontEmbedCSS } : { skipFonts: true }),
      includeStyleProperties: STYLES,
      onImageErrorHandler: () => undefined, // its place stays empty
      style: { position: 'static', margin: '0', transform: 'none' },
    });
  } finally {
    block.style.cssText = before;
  }
}

/** Nobody waits for a logo for good. */
async function arrival(img: HTMLImageElement, patience: number) {
  const decoded = img.decode().then(
    () => true,
    () => false,
  );
  if (!(await patiently(decoded, false, patience))) img.src = NO_PICTURE;
}

/** A part of the picture from a row of pixels on; what lies beyond the picture is white. */
function cut(picture: HTMLCanvasElement, top: number, width: number, height: number): HTMLCanvasElement {
  const canvas = Object.assign(document.createElement('canvas'), { width, height });
  const context = canvas.getContext('2d')!;
  context.fillStyle = 'white';
  context.fillRect(0, 0, width, height);
  context.drawImage(picture, 0, -top);
  return canvas;
}

/** Where a page ends: between two lines of text, if there is a white row of pixels not far above the limit. */
function pageEnd(picture: HTMLCanvasElement, limit: number): number {
  if (limit >= picture.height) return picture.height;
  const { width } = picture;
  const top = Math.floor(limit * 0.9);
  const pixels = new Uint32Array(picture.getContext('2d')!.getImageData(0, top, width, limit - top).data.buffer);
  for (let row = limit; row > top; row--) {
    const start = (row - 1 - top) * width;
    if (pixels.subarray(start, start + width).every((pixel) => pixel === 0xffffffff)) return row;
  }
  return limit;
}
