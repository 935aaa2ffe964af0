import { readFileSync } from 'node:fs';
import { join } from 'node:path';
import { addDays } from '../../../planner/guide/calendar';
import { allCities } from '../../../planner/guide/places';
import { guidePlaces } from '../../../planner/reading/findPlaces';
import { kindsOf } from '../words/kindsOf';
import { read, type Read } from '../read';
import type { SeenPlan, SeenStop } from '../seenPlan';
import type { Language } from '../words/wordsOf';
import trips from './trips.json';

const today = '2027-03-01';

/** A trip of `trips.json`. Its days begin with their town. */
export function tripCalled(name: string, now = today): SeenPlan {
  const { from, days }: { from?: string; days: string[][] } = trips[name as keyof typeof trips];
  const stopsIn = (town: string, names: string[]): SeenStop[] => {
    const places = guidePlaces(allCities().find(({ city }) => city === town)!);
    return names.flatMap((stop) => {
      const found = places.find(({ place }) => place.name === stop);
      if (!found) throw new Error(`${town} has no "${stop}"`);
      const kind = 'kind' in found.place ? found.place.kind : undefined;
      const kinds = found.type === 'restaurant' ? ['table'] : kindsOf(stop, kind);
      return { key: `d:${found.place.id}`, name: stop, kinds, at: null };
    });
  };
  return {
    today: now,
    days: days.map(([town = '', ...names], at) => ({
      date: from ? addDays(from, at) : null,
      town,
      stops: stopsIn(town, names),
      meals: [],
    })),
  };
}

interface Expected {
  request: string;
  /** What was said before, where the request goes on from it: "No, Thursday". */
  before: string[];
  orders: string;
  plan: SeenPlan;
}

/**
 * The lines of a language's file: "# trip, today", and below it "request = orders", as `told` writes them; one with ">"
 * goes on from the line above.
 */
export function requestsIn(language: Language): Expected[] {
  const lines = readFileSync(join(__dirname, `${language}.txt`), 'utf8').split('\n');
  let plan = tripCalled('lisbon');
  let last: string[] = [];
  return lines.flatMap((line) => {
    if (line.startsWith('# ')) {
      const [name = '', now] = line.slice(2).split(', ');
      plan = tripCalled(name, now);
      return [];
    }
    const [said, orders] = line.split(' = ');
    if (!said || !orders) return [];
    const [request, isNext] = [said.replace(/^> /, ''), said.startsWith('> ')];
    const expected = { request, orders, plan, before: isNext ? [...last] : [] };
    last = [...expected.before, request];
    return [expected];
  });
}

/** How the last message of a talk is read. */
export const readingOf = ({ request, plan, before }: Expected, language: Language): Read =>
  [...before, request].reduce<Read | undefined>(
    (last, text) => read(text, plan, language, last),
    undefined,
  )!;
