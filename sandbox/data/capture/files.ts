/*
 * Makes the files that the sandbox serves and the links that hang them on records. Small builders
 * write SVG drawings, portraits and a PDF as text and encode them, while the video is read from
 * disk. The files are kept by name, and a link's URL ends in that same name, so a file must be
 * renamed in both places. Links point at their records by form and id, and the ids are built from
 * an area and a number.
 */
import { readFileSync } from 'node:fs'
import { id, words, type Calendar, type Words } from '../values'

export interface StoredFile {
  type: string
  content: Uint8Array<ArrayBuffer>
}

/** A file that hangs on a record, as the app describes it when it links one. */
export interface FileLink {
  /**
   * Together with pkId this says which record the file hangs on: the form, and the row in it.
   */
  formMark: string
  pkId: string
  uid: string
  name: string
  url: string
  type: 'image' | 'video' | 'audio' | 'file'
  size: number
  sort: number
  duration: string
  attTypeId: string
  description: string
  createTime: string
  lastModified?: string
  creator?: Words
}

const bytes = (text: string) => new TextEncoder().encode(text)

/**
 * The shapes are drawn in a space of 320 by 200, with the label near the bottom edge. Label and
 * shapes go into the markup unescaped, so they must be valid XML as they stand.
 */
const drawing = (label: string, shapes: string): StoredFile => ({
  type: 'image/svg+xml',
  content: bytes(
    '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 320 200" width="640" height="400" font-family="sans-serif">' +
      `<rect width="320" height="200" fill="#eef2fb"/><g stroke="#33415c" stroke-width="3" fill="#fff">${shapes}</g>` +
      `<text x="160" y="188" text-anchor="middle" font-size="14" fill="#33415c">${label}</text></svg>`,
  ),
})

const portrait = (initials: string, colour: string): StoredFile => ({
  type: 'image/svg+xml',
  content: bytes(
    '<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 100 100" width="200" height="200" font-family="sans-serif">' +
      `<rect width="100" height="100" fill="${colour}"/>` +
      `<text x="50" y="64" text-anchor="middle" font-size="40" fill="#fff">${initials}</text></svg>`,
  ),
})

/** Names its codes and leaves the glyphs to the reader, as Chinese office programs do. */
const chineseFont =
  '<< /Type /Font /Subtype /Type0 /BaseFont /STSong-Light /Encoding /UniGB-UCS2-H /DescendantFonts [<< /Type /Font ' +
  '/Subtype /CIDFontType0 /BaseFont /STSong-Light /W [1 95 500] ' +
  '/CIDSystemInfo << /Registry (Adobe) /Ordering (GB1) /Supplement 4 >> ' +
  '/FontDescriptor << /Type /FontDescriptor /FontName /STSong-Light /Flags 6 /FontBBox [-25 -254 1000 880] ' +
  '/ItalicAngle 0 /Ascent 880 /Descent -120 /CapHeight 880 /StemV 93 >> >>] >>'

/**
 * Writes each UTF-16 unit as four hex digits, which is what the font's UCS2 encoding reads: "CP"
 * becomes 00430050.
 */
const codesOf = (text: string) =>
  Array.from({ length: text.length }, (_, at) => text.charCodeAt(at).toString(16).padStart(4, '0')).join('')

/** The smallest file that a PDF reader opens: pages of plain lines. */
const pdf = (pages: string[][]): StoredFile => {
  // Objects 1 to 3 are the catalogue, the page list and the font. From 4 on each page takes two
  // numbers, itself and then its content: three pages are 4, 6 and 8, with their contents in 5, 7
  // and 9. Another shared object ahead of the pages would have to raise this number.
  const first = 4
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    `<< /Type /Pages /Kids [${pages.map((_, n) => `${first + n * 2} 0 R`).join(' ')}] /Count ${pages.length} >>`,
    chineseFont,
    ...pages.flatMap((lines, n) => {
      // Text starts at 60, 760 and T* moves down by the 30 that TL sets, so the second line stands
      // at 730. The lines are hex by now, which lets the string's length serve as the stream's
      // length in bytes.
      const text = `BT /F1 18 Tf 60 760 Td 30 TL ${lines.map((line) => `<${codesOf(line)}> Tj T*`).join(' ')} ET`
      return [
        `<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Contents ${first + n * 2 + 1} 0 R ` +
          '/Resources << /Font << /F1 3 0 R >> >> >>',
        `<< /Length ${text.length} >>\nstream\n${text}\nendstream`,
      ]
    }),
  ]
  // Offsets in a PDF count bytes, but body.length counts UTF-16 units. The two agree only while
  // the body is pure ASCII; a raw Chinese character would count as one here and take three bytes
  // in the file.
  let body = '%PDF-1.4\n'
  const offsets = objects.map((object, n) => {
    const offset = body.length
    body += `${n + 1} 0 obj\n${object}\nendobj\n`
    // An entry of the table must be exactly 20 bytes long, so the space before the line break
    // belongs to it.
    return `${String(offset).padStart(10, '0')} 00000 n \n`
  })
  // The table begins with the free entry for object 0, hence the count of one more than the
  // objects: three pages make nine objects and a size of 10.
  const table = `xref\n0 ${objects.length + 1}\n0000000000 65535 f \n${offsets.join('')}`
  const end = `trailer\n<< /Size ${objects.length + 1} /Root 1 0 R >>\nstartxref\n${body.length}\n%%EOF\n`
  return { type: 'application/pdf', content: bytes(body + table + end) }
}

/**
 * The video is read from fan.mp4 beside this module whenever this function runs, so a missing file
 * stops the seeding with an error.
 */
export const seedFiles = () =>
  new Map<string, StoredFile>([
    [
      'pump-section.svg',
      drawing(
        'CP-200',
        '<circle cx="120" cy="95" r="55"/><circle cx="120" cy="95" r="20"/>' +
          '<rect x="175" y="80" width="90" height="30"/>',
      ),
    ],
    [
      'alignment.svg',
      drawing(
        '0.05 mm',
        '<rect x="40" y="60" width="100" height="70"/><rect x="180" y="60" width="100" height="70"/>' +
          '<path d="M140 95h40"/>',
      ),
    ],
    ['leak.svg', drawing('L2-B', '<path d="M60 40v60h140v50" fill="none"/><circle cx="200" cy="160" r="8"/>')],
    [
      'pump-manual.pdf',
      pdf([
        ['循环水泵 CP-200', '维护手册', '1. 关闭进出口阀门并上锁。', '2. 放空泵体。'],
        ['3. 每 16000 小时更换轴承。', '4. 轴承温度不应超过 75 ℃。'],
        ['Circulation pump CP-200', 'Replace the bearings every 16000 hours.'],
      ]),
    ],
    [
      'fan-start.mp4',
      { type: 'video/mp4', content: new Uint8Array(readFileSync(new URL('./fan.mp4', import.meta.url))) },
    ],
    ['tech.svg', portrait('Li', '#3d6fd9')],
    ['duty-roster.svg', portrait('7', '#4b8f6b')],
    ['manager.svg', portrait('Ch', '#a8548c')],
  ])

/**
 * The uid is built from form, record and sort, so two files of one record need different sort
 * numbers. The size is taken as given and not measured from the content.
 */
const link = (
  formMark: string,
  pkId: string,
  sort: number,
  name: string,
  type: FileLink['type'],
  size: number,
  time: string,
): FileLink => ({
  formMark,
  pkId,
  uid: `file-${formMark}-${pkId}-${sort}`,
  name,
  url: `/attachment/${name}`,
  type,
  size,
  sort,
  duration: '',
  attTypeId: '',
  description: '',
  createTime: time,
  lastModified: time,
  creator: words('王芳', 'Fang Wang'),
})

/**
 * The same file may hang on several records: pump-manual.pdf belongs to an article and to a work
 * order.
 */
export const seedFileLinks = ({ ago }: Calendar): FileLink[] => [
  link('tova_kbartical', id('articles', 1), 0, 'pump-section.svg', 'image', 640, ago(0)),
  link('tova_kbartical', id('articles', 1), 1, 'pump-manual.pdf', 'file', 3000, ago(0)),
  link('tova_kbartical', id('articles', 1), 2, 'fan-start.mp4', 'video', 5592, ago(0)),
  link('tova_kbartical', id('articles', 2), 0, 'alignment.svg', 'image', 640, ago(0)),
  link('tova_workorders', id('workOrders', 1), 0, 'leak.svg', 'image', 640, ago(0)),
  link('tova_workorders', id('workOrders', 1), 1, 'pump-manual.pdf', 'file', 900, ago(0)),
  link('tova_servicerequest', id('requests', 9), 0, 'leak.svg', 'image', 640, ago(0)),
]
