/** A line of text. `right` is aligned to the right margin, like an amount. */
type Line = {text?: string; right?: string; size?: number}

const [width, height, margin] = [595, 842, 60]

/** All characters of the standard font. A character's position is its code in the PDF file. */
const font = new TextDecoder('windows-1252').decode(Uint8Array.from({length: 256}, (_, n) => n))
/** Replacements for letters that aren't a basic letter with an accent. */
const substitutes: Record<string, string> = {Ł: 'L', ł: 'l', Đ: 'D', đ: 'd', ı: 'i'}

/**
 * Encodes a text for the PDF file. If the font lacks a letter, it is written without its accent, or as a question mark.
 */
const encodeText = (text: string) =>
  Array.from(text, letter => {
    const forms = [letter, substitutes[letter] ?? letter.normalize('NFD').charAt(0)]
    const code = forms.map(form => font.indexOf(form)).find(code => code >= 32) ?? font.indexOf('?')
    return `\\${code.toString(8).padStart(3, '0')}`
  }).join('')

/** The approximate width of a text, in thousandths of the font size. It is exact for amounts. */
const widthOf = (text: string) =>
  Array.from(text).reduce(
    (sum, letter) =>
      sum + (/[.,:;' il|!jtf]/.test(letter) ? 278 : letter === '-' ? 333 : /[A-Zmw]/.test(letter) ? 700 : 556),
    0,
  )

/** Wraps a text that is too long for its line. Words of more than 40 letters are split. */
function wrapLine(line: Line): Line[] {
  const {text = '', size = 11, right = ''} = line
  // The minimum space between `text` and `right`, in thousandths of the font size.
  const gap = 2000
  const maxWidth = ((width - 2 * margin) * 1000) / size - widthOf(right) - gap
  const lines = ['']
  for (const word of text.split(/\s+/).flatMap(word => word.match(/.{1,40}/gu) ?? [])) {
    const longer = `${lines.at(-1)} ${word}`.trimStart()
    if (widthOf(longer) > maxWidth) lines.push(word)
    else lines[lines.length - 1] = longer
  }
  return lines.map((text, n) => (n === 0 ? {...line, text} : {text, size}))
}

/**
 * Creates a PDF document. It is a list of numbered objects that refer to each other: the catalog (1), the list of pages
 * (2), the font (3), then two objects for each page, with its size and its content. A table at the end says at which
 * byte each object begins.
 */
export function pdf(lines: Line[]): Buffer {
  const pages = ['']
  let y = height - margin
  for (const {text = '', right = '', size = 11} of lines.flatMap(wrapLine)) {
    y -= size * 1.6
    if (y < margin) {
      pages.push('')
      y = height - margin - size * 1.6
    }
    const textAt = (x: number, content: string) =>
      content && `BT /F ${size} Tf ${x.toFixed(1)} ${y.toFixed(1)} Td (${encodeText(content)}) Tj ET\n`
    pages[pages.length - 1] += textAt(margin, text) + textAt(width - margin - (widthOf(right) * size) / 1000, right)
  }

  const firstPage = 4
  const objects = [
    '<</Type /Catalog /Pages 2 0 R>>',
    `<</Type /Pages /Count ${pages.length} /Kids [${pages.map((_, n) => `${firstPage + 2 * n} 0 R`).join(' ')}]>>`,
    '<</Type /Font /Subtype /Type1 /BaseFont /Helvetica /Encoding /WinAnsiEncoding>>',
    ...pages.flatMap((content, n) => [
      `<</Type /Page /Parent 2 0 R /MediaBox [0 0 ${width} ${height}] /Resources <</Font <</F 3 0 R>>>> /Contents ${firstPage + 2 * n + 1} 0 R>>`,
      `<</Length ${content.length}>>\nstream\n${content}endstream`,
    ]),
  ]
  let file = '%PDF-1.4\n'
  const offsetEntries = objects.map((object, n) => {
    const offset = file.length
    file += `${n + 1} 0 obj\n${object}\nendobj\n`
    return `${String(offset).padStart(10, '0')} 00000 n \n`
  })
  const table = `xref\n0 ${objects.length + 1}\n0000000000 65535 f \n${offsetEntries.join('')}`
  return Buffer.from(
    `${file}${table}trailer\n<</Size ${objects.length + 1} /Root 1 0 R>>\nstartxref\n${file.length}\n%%EOF\n`,
    'latin1',
  )
}
