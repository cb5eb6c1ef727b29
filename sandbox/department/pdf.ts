/** A one-page A4 document: a heading and lines of plain English text. */
export function pdf(heading: string, lines: string[] = []): Buffer {
  // Parentheses delimit a PDF string and the backslash escapes, so "a (b)" must become "(a
  // \(b\))".
  const text = (value: string) => `(${value.replace(/[\\()]/g, '\\$&')})`;
  // Each `Td` moves relative to the line before: the heading is at 770, the first line at 736, and
  // each further one 20 lower. Long lines are not wrapped.
  const content = [
    'BT /F1 18 Tf 56 770 Td',
    `${text(heading)} Tj /F1 12 Tf 0 -14 Td`,
    ...lines.map((line) => `0 -20 Td ${text(line)} Tj`),
    'ET',
  ].join('\n');
  // An object's number is its position plus one, so references such as "4 0 R" depend on this
  // order.
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    '<< /Type /Pages /Kids [3 0 R] /Count 1 >>',
    '<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Contents 4 0 R /Resources << /Font << /F1 5 0 R >> >> >>',
    `<< /Length ${content.length} >>\nstream\n${content}\nendstream`,
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica /Encoding /WinAnsiEncoding >>',
  ];

  let file = '%PDF-1.4\n';
  // Records where each object starts before appending it; the first is at 9, right after the
  // header. Offsets count bytes, which works because latin1 writes one byte per character.
  const places = objects.map((object, index) => {
    const place = file.length;
    file += `${index + 1} 0 obj\n${object}\nendobj\n`;
    return `${String(place).padStart(10, '0')} 00000 n \n`;
  });
  const size = objects.length + 1;
  const table = `xref\n0 ${size}\n0000000000 65535 f \n${places.join('')}`;
  return Buffer.from(
    `${file}${table}trailer\n<< /Size ${size} /Root 1 0 R >>\nstartxref\n${file.length}\n%%EOF\n`,
    'latin1',
  );
}
