import { has, wordsOf } from '../words/lexicon';
import { inUsualForm, lengthsIn } from './lengthsIn';

/** "We're off to Rome next week" says when, and not how long. */
const aheadOrNow = new RegExp(
  `${wordsOf('weekAfterNext')}|${wordsOf('nextWeek')}|(?<!\\p{L})(?:this|diese|cette|esta) (?:week|woche|semaine|semana)(?!\\p{L})|هذا الاسبوع`,
  'gu',
);
/** "The first week of August", as the languages without blanks say it. */
const namedWeek = /(?<!\p{L})(?:week|woche|semaine|semana)(?!\p{L})|第[\d一二三四][周週]|째 ?주/u;
/** "A week and 3 days", "a weekend plus two more days" */
const joint = /^ ?(?:and|plus|und|et|y|和|加|零|又|と|プラス|와|과|하고|و)? ?$/u;

/** How many days a request asks for, in text without dates. */
export function readLength(said: string): number | null {
  const text = inUsualForm(said).replace(aheadOrNow, ' ');
  // In "3 days next weekend", the weekend says when.
  const all = lengthsIn(text).filter(({ isWeekend }, at) => !isWeekend || at === 0);
  if (has(said, 'dayTrip') && all.every(({ isWeekend }) => isWeekend)) return 1;
  if (all.length === 0) return namedWeek.test(text) ? 7 : null;
  const sums = all.map(({ days, isNights, end }, at) => {
    const next = all[at + 1];
    const isMore = next && !isNights && joint.test(text.slice(end, next.index));
    return isMore ? days + next.days : days;
  });
  return Math.max(...sums);
}
