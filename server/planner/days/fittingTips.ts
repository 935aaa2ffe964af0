import { daylight } from '../guide/daylight';
import { windowsOn, type DayFrame, type Window } from '../guide/openHours';
import type { CityRecord, Sight } from '../guide/places.types';
import { mentionsStairs } from '../guide/stairs';
import { holdsOn } from '../guide/tipDays';

const words = { seven: 7, eight: 8, nine: 9, ten: 10, eleven: 11, noon: 12, midday: 12 } as const;
const time = `(?:about |around )?(?:(\\d{1,2})(?::(\\d\\d))?|(${Object.keys(words).join('|')}))(?! (?:minutes|days|weeks|hours|stops|steps))( at night| in the evening| pm)?`;
const before = new RegExp(`\\b(?:before|by|at) ${time}`, 'gi');
const after = new RegExp(`\\bafter ${time}`, 'gi');
/** Others tell what happens there, and not when to come. */
const isAdvice =
  /\b(?:come|go|be|arrive|start|leave|take|look in|walk|get there|see the|stay|pass|climb|book the first)\b|^before\b/i;
const slack = 30;

function minutesOf([, hours, minutes, word, half]: RegExpExecArray): number {
  const said = word ? words[word.toLowerCase() as keyof typeof words] : Number(hours);
  return (half && said < 12 ? said + 12 : said) * 60 + Number(minutes ?? 0);
}

/** The times of the day that a sentence recommends. None: it says nothing of the hour. */
function advisedHours(sentence: string, sight: Sight, city: CityRecord, day: DayFrame): Window[] {
  if (!isAdvice.test(sentence)) return [];
  const [sunrise, night] = daylight(city, day);
  const opening = windowsOn(sight, day)[0]?.[0] ?? 0;
  // "The queue is long by 10, so come at opening time."
  const isOpening = /\bat opening\b|\bopening time\b|\bfirst slot\b/i.test(sentence);
  const until = isOpening ? [] : [...sentence.matchAll(before)];
  const said: [RegExp, Window][] = [
    [/\bsunset|\blast light|\bat dusk|\bbefore dark/i, [night - 150, night + 90]],
    [/\bafter dark|\bat night\b|\blate in the evening/i, [night - 30, 2880]],
    [/\bsunrise|\bat dawn/i, [0, sunrise + 90]],
    [/\b(?:come|go|start|arrive) early\b/i, sight.best === 'morning' ? [0, 660] : [0, 2880]],
  ];
  return [
    ...(isOpening ? [[0, opening + 60] as Window] : []),
    ...until.map((found): Window => [0, minutesOf(found) + slack / 2]),
    ...[...sentence.matchAll(after)].map((found): Window => [minutesOf(found) - slack / 2, 2880]),
    ...said.filter(([pattern]) => pattern.test(sentence)).map(([, window]) => window),
  ];
}

interface Visit {
  /** When the traveller is there, or sets out for a place out of town. */
  from: number;
  city: CityRecord;
  day: DayFrame;
  gentle: boolean;
}

/** What the guide recommends, without what this visit can't follow. */
export function fittingTips(sight: Sight, { from, city, day, gentle }: Visit): string {
  return (sight.tips ?? '')
    .split(/(?<=[.!?]) /)
    .filter((sentence) => {
      if ((gentle && mentionsStairs(sentence)) || !holdsOn(sentence, day)) return false;
      const advised = advisedHours(sentence, sight, city, day);
      return advised.length === 0 || advised.some(([first, last]) => first <= from && from <= last);
    })
    .join(' ');
}
