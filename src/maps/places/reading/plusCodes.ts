/*
 * Converts positions to plus codes and back, and completes short codes from a place nearby. Both
 * directions count whole steps from latitude -90 and longitude -180, so cell edges stay exact
 * until the final division into degrees. Recovering a short code uses both: it borrows the missing
 * leading digits from the nearby place's own code, decodes the result, shifts it by one cell if a
 * neighbour is closer, and encodes it again.
 */
import type { Position } from '@/trips/facts/position';

/** Open Location Code: a cell of the earth as a short text. */
const DIGITS = '23456789CFGHJMPQRVWX';
const SEPARATOR_AT = 8;
const PAIR_DIGITS = 10;
const MOST_DIGITS = 15;
const GRID_ROWS = 5;
const GRID_COLUMNS = 4;
/** Steps in a degree at the finest level. Whole numbers keep the cells exact. */
const LATITUDE_STEPS = 25_000_000;
/**
 * Five pairs cut a degree into 8000 parts and five grid digits cut each part into 4 ** 5 columns:
 * 8000 * 1024 = 8,192,000. Latitude has 5 ** 5 rows instead, which gives 25,000,000.
 */
const LONGITUDE_STEPS = 8_192_000;

const digit = `[${DIGITS}]`;
const WITH_DIGITS = new RegExp(`^(?:${digit}{2}){0,4}\\+(?:${digit}{2,})?$`, 'i');
const PADDED = new RegExp(`^(?=.{9}$)(?:${digit}{2}){1,3}(?:00)+\\+$`, 'i');

export interface PlusCodeArea extends Position {
  latitudeLo: number;
  latitudeHi: number;
  longitudeLo: number;
  longitudeHi: number;
  codeLength: number;
}

const valueOf = (character: string): number => DIGITS.indexOf(character.toUpperCase());

export const isValidPlusCode = (code: string): boolean =>
  code.length > 1 && (WITH_DIGITS.test(code) || PADDED.test(code));

export const isShortPlusCode = (code: string): boolean =>
  isValidPlusCode(code) && code.indexOf('+') < SEPARATOR_AT;

/**
 * A first digit counts 20 degrees, so latitude may start with at most value 8 ("C", 160) and
 * longitude with at most 17 ("V", 340).
 */
export const isFullPlusCode = (code: string): boolean =>
  isValidPlusCode(code) &&
  !isShortPlusCode(code) &&
  valueOf(code[0]) * 20 < 180 &&
  valueOf(code[1]) * 20 < 360;

/**
 * Rounding to a millionth of a step comes before the floor: a product of 41.9999999999 must count
 * as 42, or the point lands in the cell below.
 */
const inSteps = (degrees: number, steps: number, half: number): number =>
  Math.floor(Math.round(degrees * steps * 1e6) / 1e6) + half * steps;

const clipLatitude = (latitude: number): number => Math.min(90, Math.max(-90, latitude));
const wrapLongitude = (longitude: number): number =>
  ((((longitude + 180) % 360) + 360) % 360) - 180;

export function encodePlusCode(
  latitude: number,
  longitude: number,
  codeLength = PAIR_DIGITS,
): string {
  if (!Number.isFinite(latitude) || !Number.isFinite(longitude))
    throw new Error('encodePlusCode: latitude and longitude must be numbers');
  const length = Math.min(codeLength, MOST_DIGITS);
  if (!Number.isInteger(length) || length < 2 || (length < PAIR_DIGITS && length % 2))
    throw new Error(`encodePlusCode: invalid code length ${codeLength}`);

  const top = 180 * LATITUDE_STEPS - 1;
  const around = 360 * LONGITUDE_STEPS;
  // Latitude 90 would open a row beyond the last one, so it is held in the top row. Longitude
  // wraps around instead.
  let north = Math.min(top, Math.max(0, inSteps(latitude, LATITUDE_STEPS, 90)));
  let east = ((inSteps(longitude, LONGITUDE_STEPS, 180) % around) + around) % around;
  let code = '';
  // Digits are peeled off from the finest to the coarsest, so each is put in front. All 15 are
  // made even for a short length and cut afterwards.
  for (let place = MOST_DIGITS; place > PAIR_DIGITS; place--) {
    code = DIGITS[(north % GRID_ROWS) * GRID_COLUMNS + (east % GRID_COLUMNS)] + code;
    north = Math.floor(north / GRID_ROWS);
    east = Math.floor(east / GRID_COLUMNS);
  }
  for (let place = PAIR_DIGITS; place > 0; place -= 2) {
    code = DIGITS[north % 20] + DIGITS[east % 20] + code;
    north = Math.floor(north / 20);
    east = Math.floor(east / 20);
  }
  // With length 4, "8FVC" becomes "8FVC0000+".
  const digits = code.slice(0, length).padEnd(SEPARATOR_AT, '0');
  return `${digits.slice(0, SEPARATOR_AT)}+${digits.slice(SEPARATOR_AT)}`;
}

/** Null for what is no full code. */
export function decodePlusCode(code: string): PlusCodeArea | null {
  if (!isFullPlusCode(code)) return null;
  const digits = [...code.replace(/[+0]/g, '')].slice(0, MOST_DIGITS).map(valueOf);
  let [north, east] = [0, 0];
  // Height and width start at 400 degrees in steps, so the first division by 20 gives the 20
  // degrees of a first digit.
  let height = 20 ** 5 * GRID_ROWS ** 5;
  let width = 20 ** 5 * GRID_COLUMNS ** 5;
  digits.forEach((value, i) => {
    if (i >= PAIR_DIGITS) {
      height /= GRID_ROWS;
      width /= GRID_COLUMNS;
      north += Math.floor(value / GRID_COLUMNS) * height;
      east += (value % GRID_COLUMNS) * width;
    } else if (i % 2) east += value * (width /= 20);
    else north += value * (height /= 20);
  });
  const latitudeAt = (steps: number) => exact((steps - 90 * LATITUDE_STEPS) / LATITUDE_STEPS);
  const longitudeAt = (steps: number) => exact((steps - 180 * LONGITUDE_STEPS) / LONGITUDE_STEPS);
  return {
    latitude: Math.min(90, latitudeAt(north + height / 2)),
    longitude: Math.min(180, longitudeAt(east + width / 2)),
    latitudeLo: latitudeAt(north),
    latitudeHi: latitudeAt(north + height),
    longitudeLo: longitudeAt(east),
    longitudeHi: longitudeAt(east + width),
    codeLength: digits.length,
  };
}
const exact = (degrees: number): number => Number(degrees.toFixed(14));

/** The full code that a short one stands for near a place. */
export function recoverNearestPlusCode(code: string, near: Position): string | null {
  if (!isShortPlusCode(code)) return isFullPlusCode(code) ? code.toUpperCase() : null;
  const latitude = clipLatitude(near.latitude);
  const longitude = wrapLongitude(near.longitude);
  const missing = SEPARATOR_AT - code.indexOf('+');
  const area = decodePlusCode(encodePlusCode(latitude, longitude).slice(0, missing) + code);
  if (!area) return null;
  // The span after which the given digits repeat: with four digits missing it is 20 ** 0 = 1
  // degree, with two it is 20.
  const size = 20 ** (2 - missing / 2);
  // With size 1, a centre at 48.1 and 48.9 wanted, 48.4 > 48.1 moves the centre to 49.1, which is
  // 0.2 away instead of 0.8.
  const nearest = (centre: number, wanted: number) => {
    if (wanted + size / 2 < centre) return centre - size;
    return wanted - size / 2 > centre ? centre + size : centre;
  };
  const moved = nearest(area.latitude, latitude);
  return encodePlusCode(
    Math.abs(moved) <= 90 ? moved : area.latitude,
    nearest(area.longitude, longitude),
    area.codeLength,
  );
}
