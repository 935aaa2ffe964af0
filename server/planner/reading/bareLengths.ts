import { numberOf, numberSource, wordsOf } from '../words/lexicon';
import type { Length } from './lengthsIn';

const stop = `[,.;:()،、。]|(?<!\\p{L})و|${(['then', 'plus', 'including'] as const).map(wordsOf).join('|')}`;
const first =
  "first|erst|zuerst|primero|d'abord|先|まず|먼저|اولا|followed by|finally|gefolgt von|zuletzt|schliesslich|zum schluss|suivie? de|enfin|seguid[oa] (?:de|por)|al final|por ultimo|finalmente|最后|最後に|마지막으로|اخيرا";
const during = '(?:for |fur |pour |por )';
const isSaidFor = new RegExp(`${during}$`, 'u');
/** "A" counts before its unit only, and is also a French "à". */
const notArticle = '(?!an?(?!\\p{L}))';
const next = (['in', 'from', 'with', 'byTrain'] as const).map(wordsOf).join('|');
/** "Florence for two", "the other 3 in Kyoto", "then Venice one" */
const bare = new RegExp(
  `(?<=(?:^|${stop}|${first}|${wordsOf('others')}) *)(?<during>${during}|)${notArticle}(?<count>${numberSource})(?= *(?:$|${stop}|${next}))`,
  'gu',
);

/** With the numbers that have no unit of their own: "3 days in Rome and 2 in Florence". */
export function withBareLengths(text: string, lengths: Length[], places: number): Length[] {
  if (!lengths.length) return [];
  const all = [...lengths];
  const found = [...text.matchAll(bare)];
  const hasWhole = lengths.length + found.length > places;
  const longest = hasWhole ? Math.max(...lengths.map(({ days }) => days)) : Infinity;
  for (const { 0: said, index: start, groups } of found) {
    const end = start + said.length;
    const index = end - groups!.count.length;
    const like = lengths.findLast((one) => one.index < index) ?? lengths[0];
    // In "3 days in Rome for two", these are people.
    if (groups!.during && !isSaidFor.test(text.slice(0, like.index))) continue;
    const count = numberOf(groups!.count);
    const days = like.daysOf(count);
    // "A week in Italy, 4 in Rome and 3 in Florence": no part is longer than the whole.
    all.push({ ...like, days: days > longest ? count : days, index, end });
  }
  return all.sort((one, other) => one.index - other.index);
}
