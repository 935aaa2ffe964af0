import type { DayItinerary, TripStop } from '../../../src/records/trip';
import type { Meal } from '../../planner/days/dayTask.types';
import type { Entry } from '../../planner/days/entry.types';
import type { DayContent } from '../../planner/days/plan.types';
import { escapeHtml } from '../../planner/days/render';
import { minutesOf } from '../../planner/guide/openHours';
import { everyWording, type TextKey } from '../../planner/words/tripWords';
import { knownPlace } from '../hours/stopEntries';

/** Days of which only the text was stored, as earlier versions have written it in any language. */

const HEADING = /^<p><strong>(?:(\d\d:\d\d)(?:–(\d\d:\d\d))? )?(.*?)<\/strong>/;
/** What is written for an hour before it belongs to the night. */
const DAWN = 300;

/** How a text with a value in it begins, in each language. */
const headsOf = (key: TextKey) =>
  Object.values(everyWording(key)).map((text) => text.split('{{')[0]!);

const freeTimes = (['free_until', 'free_to_end'] as const).flatMap(headsOf);
const isFreeTime = (html: string) => freeTimes.some((head) => html.startsWith(`<p>${head}`));

const meals = (['lunch', 'dinner'] as const).map((meal: Meal) => ({
  meal,
  names: headsOf(`meal_${meal}`),
  tables: headsOf(`table_${meal}`),
}));

function minutes(clock: string | undefined): number | null {
  if (!clock) return null;
  const time = minutesOf(clock);
  return time < DAWN ? time + 1440 : time;
}

const plain = (html: string) =>
  html
    .replace(/<[^>]*>/g, '')
    .replace(/&lt;/g, '<')
    .replace(/&gt;/g, '>')
    .replace(/&amp;/g, '&');

function readEntries(text: string, stops: readonly TripStop[]): Entry<number>[] {
  const left = [...stops];
  const told = (text.match(/<p>.*?<\/p>/gs) ?? []).filter((html) => !isFreeTime(html));
  return told.map((html): Entry<number> => {
    const [, begins, ends, title = ''] = HEADING.exec(html) ?? [];
    const hours = { from: minutes(begins), to: minutes(ends) };
    // "Belém Tower" also holds the name of Belém.
    const [stop] = left
      .filter(({ name }) => name && title.includes(escapeHtml(name)))
      .sort((a, b) => b.name!.length - a.name!.length);
    if (stop) {
      left.splice(left.indexOf(stop), 1);
      const isTable = knownPlace(stop)?.type === 'restaurant';
      const meal = meals.find(({ tables }) => tables.some((head) => title.startsWith(head)))?.meal;
      const row = stop.trip_day_destination_id ?? 0;
      return { is: 'stop', stop: row, ...hours, ...(isTable && meal && { meal }) };
    }
    const meal = meals.find(({ names }) => names.includes(title))?.meal;
    return meal && hours.from !== null
      ? { is: 'meal', meal, ...hours }
      : { is: 'text', text: plain(html), from: null, to: null };
  });
}

/** When a day began, and ended before a flight home. */
const [USUAL_START, USUAL_END] = [540, 1020];

/** What a day consists of that was stored as a text. */
export function oldContent(record: DayItinerary): DayContent<number> {
  const { details, destinations, day_index, needs_arrival_flight, needs_departure_flight } = record;
  const stops = destinations ?? [];
  const comes =
    needs_arrival_flight || day_index === 1 || stops.some(({ transit_hub_type: hub }) => !!hub);
  return {
    entries: readEntries(details ?? '', stops),
    begins: comes ? null : USUAL_START,
    ends: needs_departure_flight ? USUAL_END : null,
  };
}
