/** The scanner engine of industrial handhelds. This device has none. */
export const pdaScanner = {
  available: () => false,
  startScan: () => {},
}
