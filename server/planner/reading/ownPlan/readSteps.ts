/*
 * Splits a line into pieces and peels each one in a fixed order: prices, then the time, then a
 * bracketed remark. What is left is the text of the step. Prices must go first, or "3.50" could be
 * taken for an hour.
 */
import { CLOCK, clockMinutes } from '../../../../src/wording/clocks';
import type { Step } from './ownPlan.types';
import { sumsIn, withoutSums } from './sums';

/**
 * A full stop parts only behind three letters, which keeps "St. Peter's" whole.
 */
const apart =
  /\s*(?:[,;、،。]|→|➜|->|=>)\s*|\s+[-–—+&/|]\s+|(?<=\p{L}{3})\.\s+|\s+(?:then|dann|puis|luego)\s+/u;
/** "48,312.00", "45,00", but not "10:00,12 Uhr" */
const inAmount = /(?<=(?<![:.\d])[\d.]+),(?:\d{3}|\d\d(?![:.h]))(?!\d)/u;
const outsideBrackets = new RegExp(`(?!${inAmount.source})(?:${apart.source})(?![^(]*\\))`, 'u');
const brackets = /\(([^)]+)\)/;

/**
 * No group of its own captures, so the first clock fills groups 1 to 5 and the second 6 to 10, as
 * the slices below expect.
 */
const span = new RegExp(
  `(?:(?<!\\p{L})(?:at|um|ab|from|à|a las|kl) |\\()?${CLOCK}(?: ?(?:-|to|bis|à|a|から) ?${CLOCK})?\\)?`,
  'iu',
);

/** What a line tells to do, each with its time: "9:00 Colosseum, 12:30 lunch in Monti". */
export function readSteps(line: string): Step[] {
  // "10:00 – 12:00" is drawn together first, since a spaced dash would split it.
  return line
    .replace(/\s*[-–—]\s*(?=\d{1,2}(?:[:.h]\d\d| ?[ap]m))/giu, '-')
    .split(outsideBrackets)
    .flatMap((piece) => {
      const prices = sumsIn(piece);
      const unpriced = withoutSums(piece);
      const found = span.exec(unpriced);
      const from = found && clockMinutes(found.slice(1, 6));
      const said = from === null ? unpriced : unpriced.replace(found![0], ' ');
      const aside = brackets.exec(said)?.[1]!.replace(/^[\s,;]+|[\s,;]+$/g, '') ?? '';
      const name = said
        .replace(brackets, ' ')
        .replace(/\s+/g, ' ')
        .replace(/^[\s:.)–—-]+|[\s:.(–—-]+$/g, '');
      const to = from === null ? null : clockMinutes(found!.slice(6, 11));
      // A piece that is only a price becomes the step itself.
      const text = name || prices.join(', ');
      const remark = name ? [aside, ...prices].filter(Boolean).join(', ') : aside;
      return text ? [{ text, said: piece.trim(), from, to, remark }] : [];
    });
}
