/*
 * Reads a text that is nothing but a pair of coordinates, in plain degrees or with minutes and
 * seconds. `tokenize` splits it into numbers, unit signs, separators and compass letters,
 * `halvesOf` finds where the second coordinate begins, `readCoordinate` turns each half into a
 * signed number, and `readPair` decides which one is the latitude. Each of these answers null when
 * the text doesn't fit. The token pattern knows plain digits and signs only, and `readPair` leaves
 * it to its caller to run `normalizeText` first.
 */
import type { Position } from '@/trips/facts/position';

/** Digits and signs of other scripts and of typesetters, by the plain ones that they stand for. */
const PLAIN: [plain: string, others: RegExp][] = [
  ['-', /[\u2212\u2012\u2013\u2014\u2010\u2011\ufe63\uff0d]/g],
  ['.', /\u066b/g],
  [',', /[\uff0c\u060c\u3001]/g],
  ["'", /[\u2032\u2019\u2018\u02b9\u00b4`]/g],
  ['"', /[\u2033\u201d\u201c\u02ba]|''/g],
  ['\u00b0', /[\u00ba\u02da]/g],
  [' ', /\u00a0/g],
];
/**
 * Must stay in rising order, because `plainDigit` takes the last start that isn't above the digit.
 */
const FIRST_DIGITS = [0x660, 0x6f0, 0xff10];

/**
 * For '۴', code 0x6f4, the start is 0x6f0, which leaves 4. A character below 0x660 has no start,
 * so only matches of the digit pattern in `normalizeText` may come here.
 */
function plainDigit(digit: string): string {
  const code = digit.charCodeAt(0);
  return String(code - FIRST_DIGITS.findLast((first) => first <= code)!);
}

/**
 * The signs are replaced in the order of PLAIN, and single quotes have to come before double ones:
 * ’’ first becomes two plain quotes, and those then become the sign for seconds.
 */
export const normalizeText = (text: string): string =>
  PLAIN.reduce(
    (plain, [sign, others]) => plain.replace(others, sign),
    text.replace(/[\u0660-\u0669\u06f0-\u06f9\uff10-\uff19]/g, plainDigit),
  );

type Letter = 'N' | 'S' | 'E' | 'W';
export type CoordinateToken =
  | { type: 'num'; value: number; raw: string; sign: string }
  /** Degrees, minutes, seconds. */
  | { type: 'unit'; index: number }
  | { type: 'sep' }
  | { type: 'hemi'; value: Letter };

/**
 * Sticky, so each match begins where the last one ended, and a character that no branch knows ends
 * the reading. A sign may stand apart from its number, as in '- 12.5', but a bracket between them
 * makes it unreadable.
 */
const TOKEN = /(?:([+-])\s*)?(\d+(?:\.\d+)?)|([\u00b0'"])|([,;/])|([a-z]+)|[\s:=()[\]{}]+/iy;

/** Null for a text that holds anything but coordinates. */
export function tokenize(text: string): CoordinateToken[] | null {
  const tokens: CoordinateToken[] = [];
  // The pattern is shared between calls, and a return at an unknown word leaves its position in
  // the middle of that text.
  TOKEN.lastIndex = 0;
  while (TOKEN.lastIndex < text.length) {
    const found = TOKEN.exec(text);
    if (!found) return null;
    const [, sign = '', raw, unit, separator, word] = found;
    if (raw) tokens.push({ type: 'num', value: Number(raw), raw, sign });
    else if (unit) tokens.push({ type: 'unit', index: '\u00b0\'"'.indexOf(unit) });
    else if (separator) tokens.push({ type: 'sep' });
    else if (word) {
      // Labels such as 'lat' are refused too, so they must be gone before.
      if (!/^[nsew]$/i.test(word)) return null;
      tokens.push({ type: 'hemi', value: word.toUpperCase() as Letter });
    }
  }
  return tokens;
}

interface CoordinateReading {
  value: number;
  axis: 'lat' | 'lng' | null;
  /** 1 for plain degrees, 3 for degrees, minutes and seconds. */
  parts: number;
}

/** One half of a pair, as "48°51′30″ N". */
export function readCoordinate(tokens: CoordinateToken[]): CoordinateReading | null {
  const [before, after] = [tokens[0], tokens.at(-1)].map((token) =>
    token?.type === 'hemi' ? token.value : null,
  );
  // A letter may stand at one end only. A half that is a lone letter counts as both ends and is
  // refused as well.
  if (before && after) return null;
  const letter = before ?? after;

  const numbers: Extract<CoordinateToken, { type: 'num' }>[] = [];
  // Starts as true so that a unit sign can't come before the first number.
  let hasUnit = true;
  // Units may be left out, but one that is there must fit its number: the minute sign has index 1
  // and belongs to the second number, so 12' alone is refused.
  for (const token of tokens.slice(before ? 1 : 0, after ? -1 : undefined)) {
    if (token.type === 'num') {
      numbers.push(token);
      hasUnit = false;
    } else if (token.type === 'unit' && !hasUnit && token.index === numbers.length - 1) {
      hasUnit = true;
    } else return null;
  }
  if (numbers.length < 1 || numbers.length > 3) return null;
  // Only the first number may have a sign, the later ones stay below 60, and only the last may
  // have decimals: '12 30.5' passes, '12.5 30' and '12 75' don't.
  const isSound = numbers.every(
    ({ value, raw, sign }, i) =>
      (i === 0 || (!sign && value < 60)) && (i === numbers.length - 1 || !raw.includes('.')),
  );
  // Read from the sign and not from the value, because '-0 30' begins with a zero and still means
  // -0.5.
  const isNegative = numbers[0].sign === '-';
  if (!isSound || (isNegative && (letter === 'N' || letter === 'E'))) return null;

  const [degrees, minutes = 0, seconds = 0] = numbers.map(({ value }) => value);
  // 48°51'30" gives 48 + 51/60 + 30/3600 = 48.8583333.
  const size = degrees + minutes / 60 + seconds / 3600;
  // A size of zero is passed on as it is, since negating it for '0 S' would give -0. A minus
  // together with S or W makes the value negative just once.
  return {
    value: size && (isNegative || letter === 'S' || letter === 'W') ? -size : size,
    axis: letter ? (letter === 'N' || letter === 'S' ? 'lat' : 'lng') : null,
    parts: numbers.length,
  };
}

type Halves = [CoordinateToken[], CoordinateToken[]] | null;

/**
 * Tries the clearest border first: a separator, then two letters, then two degree signs, and last
 * an even split of bare numbers.
 */
function halvesOf(tokens: CoordinateToken[]): Halves {
  const count = (type: CoordinateToken['type']) =>
    tokens.filter((token) => token.type === type).length;
  const cutAt = (at: number): Halves =>
    at > 0 && at < tokens.length ? [tokens.slice(0, at), tokens.slice(at)] : null;
  const separators = count('sep');
  const letters = count('hemi');

  if (separators > 1) return null;
  if (separators) {
    const at = tokens.findIndex(({ type }) => type === 'sep');
    // A half may be empty here, as in ', 45'; `readCoordinate` then finds no number in it and
    // refuses.
    return [tokens.slice(0, at), tokens.slice(at + 1)];
  }
  if (letters) {
    if (letters !== 2) return null;
    // In 'N 48 E 2' the second half begins at the last letter; in '48 N 2 E' it begins right after
    // the first.
    if (tokens[0].type === 'hemi') return cutAt(tokens.findLastIndex(isLetter));
    return tokens.at(-1)!.type === 'hemi' ? cutAt(tokens.findIndex(isLetter) + 1) : null;
  }
  if (count('unit')) {
    // The second half begins at the number of the second degree sign.
    const degrees = tokens.flatMap((token, i) =>
      token.type === 'unit' && token.index === 0 ? [i - 1] : [],
    );
    // In 12°30' 45°10' the second degree sign is token 5, so the cut falls before the number at 4.
    return degrees.length === 2 ? cutAt(degrees[1]) : null;
  }
  // One, two or three numbers for each half: '1 2 3 4 5 6' is cut after the 3, while '1 2 3' is
  // refused.
  return [2, 4, 6].includes(tokens.length) ? cutAt(tokens.length / 2) : null;
}
const isLetter = ({ type }: CoordinateToken): boolean => type === 'hemi';

interface ReadPair extends Position {
  /**
   * False as soon as one half has minutes, as in '12 30, 45'.
   */
  isPlain: boolean;
}

/** The pair of coordinates that a plain text is. They may lie off the map. */
export function readPair(text: string): ReadPair | null {
  const tokens = tokenize(text);
  const halves = tokens?.length ? halvesOf(tokens) : null;
  const [first, second] = halves?.map(readCoordinate) ?? [];
  if (!first || !second) return null;
  // One letter is enough to swap the halves: '2.2945 E, 48.8584' has its latitude second. Two
  // letters of the same axis, such as N and N, fail the check below.
  const turned = first.axis === 'lng' || second.axis === 'lat';
  const [latitude, longitude] = turned ? [second, first] : [first, second];
  if (latitude.axis === 'lng' || longitude.axis === 'lat') return null;
  return {
    latitude: latitude.value,
    longitude: longitude.value,
    isPlain: first.parts === 1 && second.parts === 1,
  };
}
