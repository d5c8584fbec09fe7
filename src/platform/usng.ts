const RADIANS = Math.PI / 180;
const SQUARE = 100_000;
const SCALE = 0.9996;
const RADIUS = 6_378_137;
const E2 = 0.006694380023;
const SECOND_E2 = E2 / (1 - E2);
const FALSE_EASTING = 500_000;
const FALSE_NORTHING = 10_000_000;

const BANDS = 'CDEFGHJKLMNPQRSTUVWXX';
/** Letters of the 100 km squares: the columns repeat every three zones, the rows every two. */
const COLUMNS = ['STUVWXYZ', 'ABCDEFGH', 'JKLMNPQR'];
const ROWS = ['FGHJKLMNPQRSTUVABCDE', 'ABCDEFGHJKLMNPQRSTUV'];

/** From -180 up to, but without, 180. */
const turned = (longitude: number) => longitude - 360 * Math.floor((longitude + 180) / 360);

function utmZoneNumber(latitude: number, longitude: number): number {
  const east = turned(longitude);
  // Norway and Svalbard have wider zones than the rest of the world.
  if (latitude >= 56 && latitude < 64 && east >= 3 && east < 12) return 32;
  if (latitude >= 72 && latitude < 84 && east >= 0 && east < 42) return east < 9 ? 31 : east < 21 ? 33 : east < 33 ? 35 : 37;
  return Math.floor((east + 180) / 6) + 1;
}
const latitudeBandLetter = (latitude: number) => (latitude >= -80 && latitude <= 84 ? BANDS.charAt(Math.floor((latitude + 80) / 8)) : 'Z');

/** Metres east and north in the zone: the transverse Mercator projection as a series, exact to the centimetre within a zone. */
function toUtm(latitude: number, longitude: number, zone: number) {
  const phi = latitude * RADIANS;
  const [sin, cos, tan] = [Math.sin(phi), Math.cos(phi), Math.tan(phi)];
  const n = RADIUS / Math.sqrt(1 - E2 * sin ** 2);
  const t = tan ** 2;
  const c = SECOND_E2 * cos ** 2;
  const a = cos * (turned(longitude) - (zone * 6 - 183)) * RADIANS;
  const meridian =
    RADIUS *
    ((1 - E2 / 4 - (3 * E2 ** 2) / 64 - (5 * E2 ** 3) / 256) * phi -
      ((3 * E2) / 8 + (3 * E2 ** 2) / 32 + (45 * E2 ** 3) / 1024) * Math.sin(2 * phi) +
      ((15 * E2 ** 2) / 256 + (45 * E2 ** 3) / 1024) * Math.sin(4 * phi) -
      ((35 * E2 ** 3) / 3072) * Math.sin(6 * phi));
  const east = a + ((1 - t + c) * a ** 3) / 6 + ((5 - 18 * t + t ** 2 + 72 * c - 58 * SECOND_E2) * a ** 5) / 120;
  const north =
    a ** 2 / 2 + ((5 - t + 9 * c + 4 * c ** 2) * a ** 4) / 24 + ((61 - 58 * t + t ** 2 + 600 * c - 330 * SECOND_E2) * a ** 6) / 720;
  return {
    easting: Math.round(SCALE * n * east + FALSE_EASTING),
    northing: Math.round(SCALE * (meridian + n * tan * north) + (latitude < 0 ? FALSE_NORTHING : 0)),
  };
}

/** The US National Grid reference without blanks; 4 digits stand for 10 m. Empty for a position that doesn't exist. */
export function toUsng(latitude: number, longitude: number, digits: number): string {
  if (!(Math.abs(latitude) <= 90 && longitude >= -180 && longitude <= 360)) return '';
  const zone = utmZoneNumber(latitude, longitude);
  const {easting, northing} = toUtm(latitude, longitude, zone);
  const column = COLUMNS[zone % 3]?.charAt((Math.floor(easting / SQUARE) + 7) % 8);
  const row = ROWS[zone % 2]?.charAt(Math.floor(northing / SQUARE) % 20);
  const within = (metres: number) => String(Math.floor((metres % SQUARE) / 10 ** (5 - digits))).padStart(digits, '0');
  return `${zone}${latitudeBandLetter(latitude)}${column}${row}${within(easting)}${within(northing)}`;
}
