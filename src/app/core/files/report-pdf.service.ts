import { Injectable } from '@angular/core';

/** Millimetres. */
const PAGE = { width: 210, height: 297 };
const MARGIN = 12;
const INNER = { width: PAGE.width - 2 * MARGIN, height: PAGE.height - 2 * MARGIN };

/**
 * Makes A4 documents of blocks of the page, as pictures, so that every script comes out as the screen shows it. The
 * blocks must be shown (not `hidden`) while this runs.
 */
@Injectable({ providedIn: 'root' })
export class ReportPdfService {
  /**
   * A page for each block. Its picture, as many pixels wide as given, is drawn from the margins on in the page's full
   * size, so it ends beyond the page: the block is laid out within the part that shows, however long it is.
   */
  async pages(blocks: readonly HTMLElement[], width: number): Promise<Blob> {
    const pictures: Picture[] = [];
    for (const block of blocks) {
      const content = await pictureOf(block, Math.floor((width * INNER.width) / PAGE.width));
      const height = Math.max((width * PAGE.height) / PAGE.width, (content.height * PAGE.height) / INNER.height);
      pictures.push({ canvas: cut(content, 0, width, Math.ceil(height)), ...PAGE });
    }
    return documentOf(pictures);
  }

  /** One block over as many pages as it takes, its proportions kept. */
  async flowing(block: HTMLElement): Promise<Blob> {
    const content = await pictureOf(block, 720, 2);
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
}

async function documentOf(pictures: readonly Picture[]): Promise<Blob> {
  const { jsPDF } = await import('jspdf');
  const pdf = new jsPDF({ format: 'a4', unit: 'mm' });
  pictures.forEach(({ canvas, width, height }, i) => {
    if (i) pdf.addPage();
    pdf.addImage(canvas.toDataURL('image/jpeg', 0.92), 'JPEG', MARGIN, MARGIN, width, height);
  });
  return pdf.output('blob');
}

/** The block as it looks when it is so many pixels wide. */
async function pictureOf(block: HTMLElement, width: number, pixelRatio = 1): Promise<HTMLCanvasElement> {
  const { toCanvas } = await import('html-to-image');
  const before = block.style.cssText;
  // Hidden overflow keeps the margins of the block's content within its height.
  block.style.cssText += `; width: ${width}px; min-width: ${width}px; max-width: none; overflow: hidden`;
  try {
    await Promise.all([...block.querySelectorAll('img')].map((img) => img.decode().catch(() => undefined)));
    return await toCanvas(block, {
      width,
      height: block.scrollHeight,
      pixelRatio,
      backgroundColor: 'white',
      skipFonts: true,
      onImageErrorHandler: () => undefined, // its place stays empty
      style: { position: 'static', margin: '0', transform: 'none' },
    });
  } finally {
    block.style.cssText = before;
  }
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
