/** A piece of a town of straight streets, wherever on earth: enough to see a place on a map. */
export const drawTile = (zoom: number, x: number, y: number) => {
  // The streets lie 64 apart, and the last one at 232 is again 64 before the first of the next
  // tile (256 + 40), so they run evenly across tile edges.
  const streets = [40, 104, 168, 232]
  // Numbers the streets through all tiles and widens every sixth: in tile 1, street 168 is 1 * 4 +
  // 2 = 6, an avenue.
  const isAvenue = (at: number, street: number) => (at * streets.length + streets.indexOf(street)) % 6 === 0
  const line = (along: string, wide: boolean) =>
    `<path d="${along}" stroke="${wide ? '#fcd98b' : '#fff'}" stroke-width="${wide ? 16 : 7}"/>`
  const park = (x * 7 + y * 13) % 5 === 0 ? '<rect x="46" y="110" width="52" height="52" fill="#c5e3b8"/>' : ''
  const river = y % 9 === 4 ? '<path d="M0 136 H256" stroke="#aad3e8" stroke-width="44"/>' : ''
  const lines = streets.flatMap((street) => [
    line(`M0 ${street} H256`, isAvenue(y, street)),
    line(`M${street} 0 V256`, isAvenue(x, street)),
  ])
  return (
    `<svg xmlns="http://www.w3.org/2000/svg" width="256" height="256"><rect width="256" height="256" fill="#eef0ea"/>` +
    `${park}${river}${lines.join('')}<text x="50" y="66" font-size="9" fill="#999">${zoom}/${x}/${y}</text></svg>`
  )
}
