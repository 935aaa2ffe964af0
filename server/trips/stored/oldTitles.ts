import type { DayItinerary } from '../../../src/records/trip';
import { dayName, daySummary, workingDayName } from '../../planner/days/dayTexts';
import type { Entry } from '../../planner/days/entry.types';
import type { DayContent } from '../../planner/days/plan.types';
import type { StayDay } from '../../planner/days/planDays';
import { cityOf } from '../../planner/guide/places';
import { say, tell, type Value } from '../../planner/words/said';
import { languageCodes } from '../../planner/words/lexicon';
import { english, tripWords } from '../../planner/words/tripWords';
import { toldOn } from '../hours/dayEntries';
import { frameIn, stayOf } from '../hours/stopEntries';
import type { OldTexts } from './oldDays';

/** So many names were tried before a day got a number. */
const NAMES = 6;
const KINDS: StayDay['kind'][] = ['city', 'light', 'journey', 'home', 'occasion'];

const everyWords = languageCodes.map(tripWords);

/** What a day was called and what was said of it; other words stay as they were written. */
export function oldTitle(
  record: DayItinerary,
  entries: Entry<number>[],
  { telling: { month, byCar }, own, english: ownEnglish }: OldTexts,
): Pick<DayContent<number>, 'name' | 'summary'> {
  const told = toldOn({ record, content: { name: null, summary: null, entries } });
  const city = told.map(({ stop }) => stop && cityOf(Number(stop.id))).find(Boolean);
  const stay = city && stayOf(city, frameIn(record.date, month), told, byCar);
  const taken = new Set<string>();
  const names = stay
    ? [...Array.from({ length: NAMES }, () => dayName(stay, taken)), workingDayName(stay)]
    : [];
  const summaries = [
    ...(stay ? KINDS.map((kind) => daySummary({ ...stay, kind })) : []),
    say('sentence', { text: { all: told.flatMap(({ stop }) => stop?.name ?? []) } }),
    say('sentence', { text: say('way_home') }),
  ];
  function ours(known: Value[], text?: string | null, inEnglish?: string | null): Value | null {
    if (!text) return null;
    // The text may be in a language that the trip had before.
    const isSame = (value: Value) =>
      (!inEnglish || tell(value, english) === inEnglish) &&
      everyWords.some((words) => tell(value, words) === text);
    const listed = { all: (inEnglish ?? text).replace(/\.$/, '').split(/, | and /) };
    const read = [own.value(text), ownEnglish.value(inEnglish ?? text)];
    // Places that have other names since. In English alone, a title may look like a list.
    const renamed = text === inEnglish ? [] : [listed, say('sentence', { text: listed })];
    return [...known, ...read, ...renamed].find(isSame) ?? text;
  }
  return {
    name: ours(names, record.name, record.en_name),
    summary: ours(summaries, record.summary, record.en_description),
  };
}
