/**
 * Chinese maps and their geocoding use GCJ-02: inside China it is some hundred metres off WGS-84, which GPS and all
 * other maps use.
 */
export interface Coordinates {
  longitude: number
  latitude: number
}

const { PI, abs, cos, sin, sqrt } = Math

/** The ellipsoid on which the shift is computed (Krasovsky 1940): semi-major axis in metres, squared eccentricity. */
const radius = 6378245
const eccentricity2 = 0.006693421622965943

const inChina = ({ longitude, latitude }: Coordinates) =>
  longitude > 72.004 && longitude < 137.8347 && latitude > 0.8293 && latitude < 55.8271

/** The sum of two sine waves, by amplitudes and frequencies. */
const waves = (turns: number, [high, low]: [number, number], [fast, slow]: [number, number]) =>
  ((high * sin(turns * PI * fast) + low * sin(turns * PI * slow)) * 2) / 3

const shiftAt = (place: Coordinates): Coordinates => {
  // Counted from the middle of the country.
  const x = place.longitude - 105
  const y = place.latitude - 35
  const ripple = waves(x, [20, 20], [6, 2])
  const east =
    300 +
    x +
    2 * y +
    0.1 * x * x +
    0.1 * x * y +
    0.1 * sqrt(abs(x)) +
    ripple +
    waves(x, [20, 40], [1, 1 / 3]) +
    waves(x, [150, 300], [1 / 12, 1 / 30])
  const north =
    -100 +
    2 * x +
    3 * y +
    0.2 * y * y +
    0.1 * x * y +
    0.2 * sqrt(abs(x)) +
    ripple +
    waves(y, [20, 40], [1, 1 / 3]) +
    waves(y, [160, 320], [1 / 12, 1 / 30])

  const across = (place.latitude * PI) / 180
  const bend = 1 - eccentricity2 * sin(across) ** 2
  return {
    longitude: (east * 180) / ((radius / sqrt(bend)) * cos(across) * PI),
    latitude: (north * 180) / (((radius * (1 - eccentricity2)) / (bend * sqrt(bend))) * PI),
  }
}

export const toGcj02 = (place: Coordinates): Coordinates => {
  if (!inChina(place)) return place
  const shift = shiftAt(place)
  return { longitude: place.longitude + shift.longitude, latitude: place.latitude + shift.latitude }
}

/** Inverts `toGcj02` by iteration, exact to some centimetres. */
export const toWgs84 = (place: Coordinates): Coordinates => {
  let found = place
  for (let step = 0; step < 3; step++) {
    const there = toGcj02(found)
    found = {
      longitude: found.longitude + place.longitude - there.longitude,
      latitude: found.latitude + place.latitude - there.latitude,
    }
  }
  return found
}
