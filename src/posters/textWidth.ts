/**
 * How wide letters are, as a share of their size. On the generous side, since the phone and the
 * backend write with different fonts.
 */
const WIDTHS: readonly (readonly [letters: RegExp, width: number])[] = [
  [/\p{Mn}|[\u200b-\u200f\u2066-\u2069\ufe0f]/u, 0],
  [/[\u1100-\u11ff\u2e80-\u9fff\uac00-\ud7af\uf900-\ufaff\uff00-\uff60]/u, 1.02],
  [/\p{Extended_Pictographic}/u, 1.3],
  [/[\u0600-\u06ff]/u, 0.62],
  [/[ \u00a0ijlI.,:;'’|!·]/u, 0.28],
  [/[ftr\-/"“”()[\]]/u, 0.4],
  [/[csvxyzkJ?]/u, 0.53],
  [/[mwMW@%—…→←]/u, 0.95],
  [/\p{Lu}|[&#$€]/u, 0.7],
];
const USUAL = 0.6;
const BOLD = 1.07;
/** Of Noto Sans, the widest font that phones and backends usually write with. */
const SPARE = 1.03;

const known = new Map<string, number>();

function widthOfLetter(letter: string): number {
  let width = known.get(letter);
  if (width === undefined) {
    width = WIDTHS.find(([letters]) => letters.test(letter))?.[1] ?? USUAL;
    known.set(letter, width);
  }
  return width;
}

export function textWidth(text: string, size: number, isBold = false): number {
  let width = 0;
  for (const letter of text) width += widthOfLetter(letter);
  return width * size * SPARE * (isBold ? BOLD : 1);
}

/** Whether a text is read from the right: its first letter says so. */
export const isRightToLeft = (text: string): boolean =>
  /^\P{L}*[\u0590-\u08ff\ufb1d-\ufdff\ufe70-\ufefc]/u.test(text);

/**
 * A text with marks around it that keep its own direction. Where it stands is said in left and
 * right, so the drawing itself has none.
 */
export const inOwnDirection = (text: string, fromRight = false): string =>
  fromRight ? `\u2067${text}\u2069` : text;
