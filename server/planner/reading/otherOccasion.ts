import { has, wordsOf } from '../words/lexicon';
import { dateIn } from './readDates';
import type { Engagement } from './wish.types';

/** What a trip itself does on a date. */
const onTheWay = (
  ['flying', 'leaving', 'goesHome', 'goingHome', 'back', 'arriving', 'checkIn', 'until'] as const
).map((way) => new RegExp(wordsOf(way), 'u'));
const trip =
  /(?<!\p{L})(?:trip|holidays?|vacation|flight|train|reise|urlaub|flug|zug|voyage|vacances|vol|viaje|vacaciones|vuelo|tren|night|nacht|nuit|noche|start|first \p{L}+)(?!\p{L})/u;
/** "The ball is on 11 February" */
const takesPlace =
  /(?<!\p{L})(?:is|ist|est|es|findet|takes place|a lieu|tiene lugar|sera|wird) ?(?:on |am |le |el )?$/u;

const [morning, evening] = [540, 1080];

/**
 * Something on a date of which we don't know the name: "our regatta is on 25 June, we arrive on the 23rd",
 * "the fair is on 22 and 23 May, we go from 21 to 25 May". The date is taken out of its clause.
 */
export function otherOccasion(clauses: string[], today: string): Engagement | null {
  const dates = clauses.map((clause) => dateIn(clause, today));
  const at = clauses.findIndex((clause, index) => {
    const date = dates[index];
    if (
      !date ||
      trip.test(clause) ||
      has(clause, 'freeTime') ||
      onTheWay.some((way) => way.test(clause))
    )
      return false;
    const { fromDate, last, text, marked } = date;
    // "Edinburgh on 2 January. We fly back on the 5th"
    if (index === 0 && marked.replace(text, '').replace(/\P{L}+/gu, '').length < 4) return false;
    if (!last && takesPlace.test(marked.slice(0, marked.indexOf(text)))) return true;
    return dates.some((other, position) => {
      if (!other || position <= index) return false;
      const end = last ?? fromDate;
      if (other.last)
        return (
          other.fromDate <= fromDate &&
          other.last >= end &&
          (other.fromDate < fromDate || other.last > end)
        );
      const isWeekday = /^ ?w\d/.test(other.text);
      return (
        has(clauses[position], 'arriving') &&
        (last ? !isWeekday && other.fromDate < fromDate : other.fromDate !== fromDate)
      );
    });
  });
  if (at < 0) return null;
  const { marked, text } = dates[at]!;
  clauses[at] = marked.replace(text, ' ');
  const hours = { from: morning, to: evening };
  const none = { count: null, isLast: false, isPart: false, isTrip: false, after: '' };
  return { kind: 'party', said: text, hours, at, ...none };
}
