import { TestBed } from '@angular/core/testing';
import { ReportPdfService } from './report-pdf.service';

/** The pictures stand in the document as they are. */
async function picturesIn(pdf: Blob): Promise<ImageBitmap[]> {
  const text = Array.from(new Uint8Array(await pdf.arrayBuffer()), (byte) => String.fromCharCode(byte)).join('');
  const pictures = [...text.matchAll(/DCTDecode[^]*?stream\r?\n([^]*?)\r?\nendstream/g)];
  return Promise.all(
    pictures.map(([, data]) => createImageBitmap(new Blob([Uint8Array.from(data, (c) => c.charCodeAt(0))]))),
  );
}

describe('A report', () => {
  /** Rows of a table between margins, the last one green, in a page as narrow as a phone. */
  const block = (rows: number) => {
    const element = document.createElement('div');
    element.innerHTML =
      '<h2>Report</h2><table style="width: 100%; border-spacing: 0">' +
      '<tr><td style="height: 40px">Name</td></tr>'.repeat(rows - 1) +
      '<tr><td style="height: 40px; padding: 0; background: #0f0"></td></tr></table>';
    document.body.append(element);
    return element;
  };

  it('has a page for each block, and every row on it up to the margins', async () => {
    const blocks = [block(5), block(90)];
    const pictures = await picturesIn(await TestBed.inject(ReportPdfService).pages(blocks, 1000));
    expect(pictures.length).toBe(2);
    for (const picture of pictures) {
      expect(picture.height / picture.width).toBeCloseTo(297 / 210, 2); // or the text would be pressed flat
      const context = new OffscreenCanvas(picture.width, picture.height).getContext('2d')!;
      context.drawImage(picture, 0, 0);
      const { data } = context.getImageData(0, 0, picture.width, picture.height);
      const isGreen = (x: number, y: number) => {
        const [red, green] = data.subarray((y * picture.width + x) * 4);
        return red < 60 && green > 200;
      };
      const column = Array.from({ length: picture.height }, (_, y) => isGreen(500, y));
      const row = column.lastIndexOf(true);
      expect(column.filter(Boolean).length).toBeGreaterThan(35); // the whole row
      // The page shows 186 of 210 mm and 273 of 297 mm within its margins.
      expect(row / picture.height).toBeLessThanOrEqual(273 / 297);
      const right = Array.from({ length: picture.width }, (_, x) => isGreen(x, row - 5)).lastIndexOf(true);
      expect(right / picture.width).toBeCloseTo(186 / 210, 2);
    }
  });
});
