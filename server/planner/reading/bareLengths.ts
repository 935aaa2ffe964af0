import { numberOf, numberSource, wordsOf } from '../words/lexicon';

/** A number of days or nights of which only another one has the unit. */
export interface BareLength {
  count: number;
  index: number;
  /** The unit stands behind: "Rome five and Florence three nights". */
  isAhead: boolean;
}

const unit = `(?:${wordsOf('day')}|${wordsOf('night')}|${wordsOf('week')})`;
const atLast =
  'followed by|finally|gefolgt von|zuletzt|schliesslich|zum schluss|suivie? de|enfin|seguid[oa] (?:de|por)|al final|por ultimo|finalmente|最后|最後に|마지막으로|اخيرا';
const onward = `(?:${wordsOf('plus')}|${wordsOf('then')}|${atLast})`;
/** Of dates that stood between, a word may be left: "Rome five nights, from 8 to 16 May, then Florence three". */
const ofDates = '(?: (?:from|du|del|vom|من))?';
const joint = `(?:${ofDates} {0,4}[,:、،]){0,2}(?: {0,4}${onward}){0,2}[には]?`;
/** No trip has more towns, and any number of them would be tried in every way. */
const mostBetween = 6;
const during = '(?:for |fur |pour |por )';
/** "A" counts before its unit only, and is also a French "à". */
const notArticle = '(?!a(?!\\p{L}))';
const end = '(?:$|[,.;،、。])';
/** "Florence three from 8 to 16 May", "Florence three by train" */
const nextPart = `(?:(?:del|du|vom|${wordsOf('from')}|${wordsOf('with')}|${wordsOf('byTrain')})(?!\\p{L}))`;
const isAlone = `(?= ?(?:${end}|${nextPart}|${onward} ?${during}?${numberSource} ?${end}))`;

/** "3 days in Rome and 2 in Florence" */
const inTown = new RegExp(`(?<count>${numberSource}) ${wordsOf('in')}`, 'gu');
/** "Rome for three days, Florence for two and Venice one": said as the first length is. */
const asBefore = new RegExp(
  `(?= *و?${during}?${numberSource}${isAlone})(?<=(?<as>(?<!\\p{L})${during}|)${numberSource} ?${unit}(?:${joint} *و?${during}?(?<!\\d)${numberSource}){0,${mostBetween}}${joint}) *و?(?:\\k<as>)?${notArticle}(?<count>${numberSource})`,
  'gu',
);
/** "First Rome five, then Florence three nights", but not "for two, 5 days" */
const asAfter = new RegExp(
  `(?<=(?:^|[,.;:،、]|${onward}|first|erst|primero|d'abord|先|まず|먼저|اولا) ?)(?<as>${during}|)${notArticle}(?<count>${numberSource})(?=(?: ?,| ?${onward}) ?(?:${onward} ?)?\\k<as>${numberSource} ?${unit})`,
  'gu',
);

/** The bare numbers of a text that may be lengths. */
export function bareLengths(said: string): BareLength[] {
  // "Rome (5 nights) and Florence (3)"
  const text = said.replace(/[()]/g, ' ');
  const found = [inTown, asBefore, asAfter].flatMap((pattern) =>
    [...text.matchAll(pattern)].map(({ 0: match, index, groups }) => ({
      count: numberOf(groups!.count),
      index: index + match.lastIndexOf(groups!.count),
      isAhead: pattern === asAfter,
    })),
  );
  return found
    .filter(({ index }, at) => found.findIndex((one) => one.index === index) === at)
    .sort((one, other) => one.index - other.index);
}
