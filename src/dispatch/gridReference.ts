import {toUsng} from '../platform/usng';

const LATITUDE = /^[+-]?(90(\.0{1,6})?|[1-8]?\d(\.\d{1,6})?)$/;
const LONGITUDE = /^[+-]?(180(\.0{1,6})?|(1[0-7]|[1-9])?\d(\.\d{1,6})?)$/;

/** The grid reference, to 10 m, of a position as it was typed; empty while it isn't one. */
export const gridReference = (latitude: string, longitude: string): string =>
  LATITUDE.test(latitude) && LONGITUDE.test(longitude) ? toUsng(Number(latitude), Number(longitude), 4) : '';
