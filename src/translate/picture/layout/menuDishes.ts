import { plain } from '@/assistant/words/allergenLexicon';
import { isBeside } from '@/reading/readingOrder';

import { isSpatiallyAdjacent, middleY, overlapAcross } from './boxes';
import type { LayoutUnit } from './layoutUnit.types';
import { sections, titles } from './menuHeadings.json';
import { endsWithPrice } from './prices';

/** Without the ornaments around it. */
const wordsIn = (text: string) =>
  plain(text)
    .match(/[\p{L}\p{M}]+/gu)
    ?.join(' ') ?? '';

const listOf = (lists: Record<string, string>) =>
  Object.values(lists).flatMap((list) => list.split('/'));
const SECTIONS = new Set(listOf(sections).map(wordsIn));
/** "*餐厅" stands for every name that ends so. */
const [TITLE_ENDS, TITLES] = [true, false].map((isEnd) =>
  listOf(titles)
    .filter((title) => title.startsWith('*') === isEnd)
    .map(wordsIn),
);

/** What a dish is made of is printed in smaller letters than its name. */
const SMALLER = 0.85;
const LIST = /\p{L}\s*[,，、،]\s*\p{L}/u;

/**
 * Tells the headings of a menu, and the lines that say what a dish is made of, from its dishes.
 * Allergens are looked for in dishes only: whatever might be one counts as one.
 */
export function markDishes(lines: LayoutUnit[], prices: LayoutUnit[]): LayoutUnit[] {
  const hasPrice = (line: LayoutUnit) =>
    endsWithPrice(line.text) || prices.some((price) => isBeside(price, line));
  const lineBelow = ({ boundingBox: box }: LayoutUnit) =>
    lines
      .filter(
        ({ boundingBox: other }) => middleY(other) > middleY(box) && overlapAcross(other, box),
      )
      .sort((a, b) => middleY(a.boundingBox) - middleY(b.boundingBox))
      .at(0);

  function isHeading(line: LayoutUnit): boolean {
    if (hasPrice(line)) return false;
    const words = wordsIn(line.text);
    if (TITLES.includes(words) || TITLE_ENDS.some((end) => words.endsWith(end))) return true;
    // "Starter, main course, dessert" without dishes below are what one gets.
    const below = lineBelow(line);
    return SECTIONS.has(words) && !!below && hasPrice(below);
  }
  function contentsOf(dish: LayoutUnit): LayoutUnit | undefined {
    const below = hasPrice(dish) ? lineBelow(dish) : undefined;
    if (!below || hasPrice(below) || !LIST.test(below.text)) return undefined;
    const [a, b] = [dish.boundingBox, below.boundingBox];
    const isPricedBelow = prices.some((price) => isSpatiallyAdjacent(b, price.boundingBox));
    const belongs = isSpatiallyAdjacent(a, b) && b.height <= SMALLER * a.height && !isPricedBelow;
    return belongs ? below : undefined;
  }

  const contents = new Map(lines.map((line) => [line, contentsOf(line)]));
  const listed = new Set(contents.values());
  return lines.map((line) => {
    if (listed.has(line)) return { ...line, between: 'contents' };
    if (isHeading(line)) return { ...line, between: 'heading' };
    const below = contents.get(line);
    return below ? { ...line, contents: below.text } : line;
  });
}
