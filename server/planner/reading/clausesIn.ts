import { has, numberSource, spanPattern, wordsOf } from '../words/lexicon';
import { joints } from './readDates';
import { hourRange } from './readHours';
import { markDays } from './spokenDays';

const length = `(?:(?:${numberSource} ?)?${wordsOf('day')}|${spanPattern.source})`;
/** "One extra day", "un jour de plus", "하루 더" */
export const extraDays = new RegExp(
  `(?:${numberSource} ?)?(?:${wordsOf('extra')} ?${length}|${length} ?${wordsOf('extra')})`,
  'u',
);

const clauseEnd = new RegExp(
  `[,;!?…、，。；！？،؛؟\\n]|(?<=\\p{L}|:\\d\\d)\\.(?= |$)|(?=(?:(?:and|und|et|y) )?(?!next )${wordsOf('then')})|(?=${wordsOf('stayOn')})`,
  'u',
);
const and = `(?:${wordsOf('plus')}|[と,、和]|(?<=\\d )[와과])`;
/** "Monday, Tuesday and Thursday", but not "Monday to Thursday" */
export const listedDays = new RegExp(
  `w\\d+(?:(?: ?${and}){0,2} ?w\\d+)+(?! ?(?:${joints}) ?w\\d)`,
  'u',
);
const oneMore = new RegExp(`^ ?(?:${and} ?)?w\\d+`, 'u');

const topics = ['work', 'toWork', 'ceremony', 'show', 'party', 'freeTime', 'stayOn'] as const;

/** The parts of a sentence; "Monday, Tuesday and Wednesday" is one. */
export function clausesIn(text: string): string[] {
  const clauses: string[] = [];
  for (const clause of text.replace(extraDays, ', $&').split(clauseEnd)) {
    const before = clauses.at(-1);
    const isOther = topics.some((topic) => has(clause, topic));
    const marked = markDays(before ?? '');
    const isListed = /w\d+ ?$/.test(marked) && oneMore.test(markDays(clause));
    // "A course on the 12th, 10 till 4"
    if (before && /^[ .]*$/.test(hourRange(clause)?.rest ?? clause)) {
      clauses[clauses.length - 1] = `${before} ${clause}`;
      continue;
    }
    // "On Sunday, 10 October"
    if (before && /w\d+ ?$/.test(marked) && /^ (?:the |den |dem )?\d/.test(clause)) {
      clauses[clauses.length - 1] = `${before} ${clause}`;
      continue;
    }
    // "Monday, Tuesday meetings in London"
    if (isListed && (!isOther || /^ ?w\d+ ?$/.test(marked)))
      clauses[clauses.length - 1] = `${before}, ${clause}`;
    else clauses.push(clause);
  }
  return clauses;
}
