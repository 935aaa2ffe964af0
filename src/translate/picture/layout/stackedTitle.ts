/*
 * Decides whether texts in capitals are titles, and whether two of them belong to one title. The
 * wording is judged first and the boxes are compared after that, so position counts only for texts
 * that could each be a title.
 */
import { isNumericCell } from '@/assistant/words/translateTableRow';

import { bottom, middleX, middleY, smallerHeight } from './boxes';
import type { LayoutUnit } from './layoutUnit.types';
import { endsSentence } from './lineEndings';

const MAX_TITLE_CHARS = 24;

/**
 * A line of nothing but ornaments, such as "---", comes back as it is instead of empty.
 */
export const stripOrnaments = (line: string): string =>
  line.replace(/^[\s\-–—~_•·*]+|[\s\-–—~_•·*]+$/g, '') || line;

export const filledLines = (text: string): string[] =>
  text.split('\n').filter((line) => line.trim());

/** One or two words in capitals. Signs between them, such as arrows, belong to a list of places. */
export function isTitleCapsLine(line: string): boolean {
  const words = stripOrnaments(line);
  return (
    /\p{Lu}/u.test(line) &&
    !/\p{Ll}/u.test(line) &&
    line.trim().length <= MAX_TITLE_CHARS &&
    !/[|/\\•·▪►▶→←↑↓➔⇨⇦,;:]/.test(words) &&
    !endsSentence(words) &&
    !isNumericCell(words) &&
    words.split(/\s+/).filter((word) => /\p{L}/u.test(word)).length <= 2
  );
}

const areBullets = (...lines: string[]) => lines.every((line) => /^\s*[•·▪*\-–—]/.test(line));

export function isTitleStack({ text }: Pick<LayoutUnit, 'text'>): boolean {
  const lines = filledLines(text);
  // every() is true of an empty list, so a text without a filled line must be turned down first.
  return (
    !!lines.length &&
    lines.every(isTitleCapsLine) &&
    !lines.some((line, i) => i > 0 && areBullets(lines[i - 1], line))
  );
}

/** Whether two lines in capitals are one title, centred over each other: MAIN over STREET. */
export function isStackedTitleLine(above: LayoutUnit, below: LayoutUnit): boolean {
  if (!isTitleStack(above) || !isTitleStack(below)) return false;
  if (areBullets(filledLines(above.text).at(-1)!, filledLines(below.text)[0])) return false;
  const [a, b] = [above.boundingBox, below.boundingBox];
  const height = smallerHeight(a, b);
  const width = Math.max(a.width, b.width);
  const offCentre = Math.abs(middleX(a) - middleX(b));
  // Boxes with the same left edge, 200 and 100 wide, have centres 50 apart: within 0.25 * 200, but
  // over 0.1 * 200, so they are no stack.
  const isLeftAligned = Math.abs(a.x - b.x) <= height / 2 && offCentre > 0.1 * width;
  return (
    middleY(b) - middleY(a) >= height / 2 &&
    b.y - bottom(a) <= 0.8 * Math.max(a.height, b.height) &&
    offCentre <= 0.25 * width &&
    !isLeftAligned
  );
}
