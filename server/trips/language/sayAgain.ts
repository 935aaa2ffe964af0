import { allCities } from '../../planner/guide/places';
import { listedTowns } from '../../planner/guide/towns';
import regions from '../../planner/words/regions.json';
import { everyWording, type TripWords } from '../../planner/words/tripWords';
import words from '../../planner/words/tripWords.json';

type TextKey = keyof typeof words;

/** What the planner writes about a trip and its days, by the beginnings of its names. */
const ABOUT_DAYS =
  /^(?:meal_|table_|eat_|closed_(?:now|on)$|other_hours|way_|walk_in|from_to|door_to_door|going_by|by_|train_|no_train|drive_too|lands|easy_(?:on|by)|journey_day|home_day|season_|holiday_|gentle_|left_out|steep_|no_rental|rental_car|nothing_(?:booked|planned|but)|not_known|second_half|town_|route_|diet_|free|own_pace|arrival|on_the_way|at_sea|first_walk|nearby|budget_|best_month|near_you|fits_wish|work_|occasion_|evening_taken|no_(?:hostel|guesthouse|apartment|campsite|ryokan|riad)$)/;
const keys = (Object.keys(words) as TextKey[]).filter((key) => ABOUT_DAYS.test(key));

/** What only stands inside other texts. */
const PART = /^(?:from_to$|going_by)/;

const escaped = (text: string) => text.replace(/[.*+?^${}()|[\]\\]/g, '\\$&');
const PARAMETER = /{{(\w+)}}/g;

interface Template {
  key: TextKey;
  names: string[];
  pattern: RegExp;
  letters: number;
}

/** A text that was said in one language, in another. */
export type SayAgain = (text: string) => string;

function templatesOf(language: string): Template[] {
  const ways = keys
    .filter((key) => key.startsWith('going_by'))
    .map((key) => escaped(everyWording(key)[language]!));
  const values: Record<string, string> = {
    by: `(${ways.join('|')})`,
    days: '([^\\s.!?。][^.!?。]*?)',
  };
  const templates = keys.flatMap((key): Template | [] => {
    const text = everyWording(key)[language];
    if (typeof text !== 'string') return [];
    const names = [...text.matchAll(PARAMETER)].map(([, name]) => name!);
    const source = text
      .split(PARAMETER)
      .map((part, at) => (at % 2 ? (values[part] ?? '(\\S.*?)') : escaped(part)))
      .join('');
    // A sentence may stand among others, and a title stands alone.
    const isSentence = /[.!?。！？؟]$/.test(text);
    const start = isSentence ? '(?<=^|[.!?。！？؟]\\s*)' : '^';
    const end = isSentence ? '(?=\\s|$)' : '$';
    const pattern = new RegExp(`${start}${source}${end}`, 'gu');
    return { key, names, pattern, letters: text.replace(PARAMETER, '').length };
  });
  return templates.sort((a, b) => b.letters - a.letters);
}

/** Single values as each language writes them: towns, countries, months, days of the week, durations. */
function valuesOf(before: TripWords, after: TripWords): Map<string, string> {
  const count = (length: number) => Array.from({ length }, (_, at) => at + 1);
  const towns = [
    ...allCities().map(({ city }) => city),
    ...listedTowns().map(({ name }) => name),
    ...regions.map(({ name }) => name),
  ];
  const plural = (name: string, { language }: TripWords) => (language === 'en' ? `${name}s` : name);
  return new Map([
    ...towns.map((town) => [before.place(town), after.place(town)] as const),
    ...count(12).map((month) => [before.month(month), after.month(month)] as const),
    ...count(7).map(
      (day) => [plural(before.weekday(day), before), plural(after.weekday(day), after)] as const,
    ),
    ...count(60).map((half) => [before.duration(half * 30), after.duration(half * 30)] as const),
  ]);
}

/** Finds the planner's own sentences in a text, which may be HTML, and says them in another language. */
export function sayAgain(before: TripWords, after: TripWords): SayAgain {
  const templates = templatesOf(before.language);
  const values = valuesOf(before, after);
  const [comma, and] = before.list(['1', '2', '3']).split(/\d/).slice(1);
  const between = new RegExp(`${escaped(and!)}|${escaped(comma!)}`, 'u');

  function value(name: string, text: string): string {
    const known = values.get(text);
    if (known !== undefined) return known;
    if (name === 'days') {
      const days = text.split(between).map((day) => values.get(day));
      if (days.every((day) => day !== undefined)) return after.list(days);
    }
    return said(text, true);
  }

  function said(text: string, isPart = false): string {
    for (const { key, names, pattern } of templates) {
      if (PART.test(key) && !isPart) continue;
      const other = text.replace(pattern, (_, ...found: string[]) =>
        after.say(
          key,
          Object.fromEntries(names.map((name, at) => [name, value(name, found[at]!)])),
        ),
      );
      // What was found is said by now: another pattern could only find a part of it.
      if (other !== text && !/[.!?。！？؟]\s/.test(text)) return other;
      text = other;
    }
    return text;
  }
  // Of "<strong>12:30–13:30 Lunch</strong>", the word.
  return (text) =>
    text.replace(
      /(^|>)(\s*(?:\d\d:\d\d(?:–\d\d:\d\d)? )?)([^<>]+)/g,
      (_, tag: string, hours: string, told: string) => tag + hours + said(told),
    );
}
