/*
 * Makes small pictures and a PDF in memory, and the links that hang them on articles, work orders
 * and requests. Contents are kept in a map by file name, while a link holds only a URL ending in
 * that name, so one file can serve several records. A renamed file must therefore be renamed in
 * both lists.
 */
import { clock, id } from './values'

export interface StoredFile {
  type: string
  content: Uint8Array<ArrayBuffer>
}

/** A file that hangs on a record, as the app describes it when it links one. */
export interface FileLink {
  formMark: string
  pkId: string
  /**
   * Built from form, record and sort, so two links of one record need different sort values.
   */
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
}

/**
 * Encodes as UTF-8, where a character outside ASCII takes more than one byte; the offsets in pdf
 * depend on this.
 */
const bytes = (text: string) => new TextEncoder().encode(text)

/**
 * Shapes are drawn in a space of 320 by 200 and should end above the label, whose baseline is at
 * 188. Both arguments go into the markup as they are, so a label with "<" or "&" would break the
 * picture.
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

/** The smallest file that a PDF reader opens: one page of plain lines. */
const pdf = (lines: string[]): StoredFile => {
  // Starts near the top left of the page and moves down 26 points after each line. Brackets and
  // backslashes have a meaning inside a PDF string, so the lines must do without unpaired ones.
  const text = `BT /F1 16 Tf 60 760 Td 26 TL ${lines.map((line) => `(${line}) Tj T*`).join(' ')} ET`
  // The position sets the object number: the first is 1, and references such as "4 0 R" count on
  // this order.
  const objects = [
    '<< /Type /Catalog /Pages 2 0 R >>',
    '<< /Type /Pages /Kids [3 0 R] /Count 1 >>',
    '<< /Type /Page /Parent 2 0 R /MediaBox [0 0 595 842] /Contents 4 0 R /Resources << /Font << /F1 5 0 R >> >> >>',
    `<< /Length ${text.length} >>\nstream\n${text}\nendstream`,
    '<< /Type /Font /Subtype /Type1 /BaseFont /Helvetica >>',
  ]
  let body = '%PDF-1.4\n'
  // Notes where each object starts before adding it. The header has 9 characters, so the first
  // entry begins with 0000000009. Lengths count characters but PDF offsets count bytes, which
  // agree only while all text is ASCII.
  const offsets = objects.map((object, n) => {
    const offset = body.length
    body += `${n + 1} 0 obj\n${object}\nendobj\n`
    return `${String(offset).padStart(10, '0')} 00000 n \n`
  })
  // Entry 0 is the head of the free list, hence one entry more than there are objects. Each entry
  // must be exactly 20 bytes, including the space before the line break.
  const table = `xref\n0 ${objects.length + 1}\n0000000000 65535 f \n${offsets.join('')}`
  // The table follows the body directly, so the length of the body is the offset where a reader
  // finds it.
  const end = `trailer\n<< /Size ${objects.length + 1} /Root 1 0 R >>\nstartxref\n${body.length}\n%%EOF\n`
  return { type: 'application/pdf', content: bytes(body + table + end) }
}

/**
 * Each call builds a new map, so changes to one don't reach another.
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
        'Circulation pump CP-200',
        'Service manual',
        '1. Close both valves and lock them.',
        '2. Drain the casing.',
        '3. Replace the bearings every 16000 hours.',
      ]),
    ],
    ['tech.svg', portrait('Li', '#3d6fd9')],
    ['duty-roster.svg', portrait('7', '#4b8f6b')],
    ['manager.svg', portrait('Ch', '#a8548c')],
  ])

/**
 * Type and size are taken as given and not worked out from the stored content.
 */
const link = (
  formMark: string,
  pkId: string,
  sort: number,
  name: string,
  type: FileLink['type'],
  size: number,
  now: Date,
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
  createTime: clock(now),
})

/**
 * The leak drawing hangs on an order and on a request: both links have the same URL but different
 * uids. Within a record, sort counts from 0.
 */
export const seedFileLinks = (now: Date): FileLink[] => [
  link('tova_kbartical', id('articles', 1), 0, 'pump-section.svg', 'image', 640, now),
  link('tova_kbartical', id('articles', 1), 1, 'pump-manual.pdf', 'file', 900, now),
  link('tova_kbartical', id('articles', 2), 0, 'alignment.svg', 'image', 640, now),
  link('tova_workorders', id('workOrders', 1), 0, 'leak.svg', 'image', 640, now),
  link('tova_workorders', id('workOrders', 1), 1, 'pump-manual.pdf', 'file', 900, now),
  link('tova_servicerequest', id('requests', 9), 0, 'leak.svg', 'image', 640, now),
]
