interface Line {
  text: string
  /** In points. */
  size?: number
}

/** One of the Chinese fonts that PDF readers bring themselves, so none is embedded. */
const FONT =
  '<< /Type /Font /Subtype /Type0 /BaseFont /STSong-Light /Encoding /UniGB-UCS2-H /DescendantFonts [6 0 R] >>'
const GLYPHS =
  '<< /Type /Font /Subtype /CIDFontType0 /BaseFont /STSong-Light /FontDescriptor 7 0 R /W [1 95 500]' +
  ' /CIDSystemInfo << /Registry (Adobe) /Ordering (GB1) /Supplement 2 >> >>'
const METRICS =
  '<< /Type /FontDescriptor /FontName /STSong-Light /Flags 6 /FontBBox [-25 -254 1000 880] /ItalicAngle 0' +
  ' /Ascent 880 /Descent -120 /CapHeight 880 /StemV 93 >>'

const hex = (text: string) => Buffer.from(text, 'utf16le').swap16().toString('hex')

/** One A4 page of lines, which are not wrapped. The result is ASCII, so its offsets count characters. */
export function writePdf(lines: Line[]): string {
  const shown = lines.map(({ text, size = 13 }) => `/F1 ${size} Tf 0 ${-2 * size} Td <${hex(text)}> Tj`)
  const content = ['BT 64 790 Td', ...shown, 'ET'].join('\n')
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    '<< /Type /Pages /Kids [3 0 R] /Count 1 >>',
    '<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Contents 4 0 R /Resources << /Font << /F1 5 0 R >> >> >>',
    `<< /Length ${content.length} >>\nstream\n${content}\nendstream`,
    FONT,
    GLYPHS,
    METRICS,
  ]
  let body = '%PDF-1.4\n'
  let table = `xref\n0 ${objects.length + 1}\n0000000000 65535 f \n`
  for (const [i, object] of objects.entries()) {
    table += `${String(body.length).padStart(10, '0')} 00000 n \n`
    body += `${i + 1} 0 obj\n${object}\nendobj\n`
  }
  return `${body}${table}trailer\n<< /Size ${objects.length + 1} /Root 1 0 R >>\nstartxref\n${body.length}\n%%EOF\n`
}
