/** The colours of the server's priority codes: the same in every theme, on lines, headers, tags and maps. */
const colours: Readonly<Record<string, string>> = {
  COLOR_P1: '#e3008c',
  COLOR_P2: '#e62d9d',
  COLOR_P3: '#e81123',
  COLOR_P4: '#f1424f',
  COLOR_P5: '#f7630c',
  COLOR_P6: '#f7630c',
  COLOR_P7: '#ffb900',
  COLOR_P8: '#ffc939',
  COLOR_P9: '#0078d7',
  COLOR_P10: '#0894ff',
  COLOR_P11: '#00b294',
  COLOR_P12: '#27b8a0',
  COLOR_P13: '#647c64',
  COLOR_P14: '#859a85',
  COLOR_P15: '#847545',
}

/** Grey for a record without a priority. */
export const priorityColor = (code: string | null | undefined) => colours[code ?? ''] ?? '#aaa'
