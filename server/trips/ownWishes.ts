import { budgetIn, budgetNote } from '../planner/days/budgetNote';
import type { Entry } from '../planner/days/entry.types';
import { note } from '../planner/days/stayEntries';
import { meansIn, meansSaid } from '../planner/reading/meansIn';
import type { PlanRequest } from '../planner/reading/wish.types';
import { plainText } from '../planner/words/plainText';
import { english } from '../planner/words/tripWords';
import { peopleOn } from './day/dayTitle';
import type { StoredDay, StoredTrip } from './trips';

const mapEntries = (
  days: StoredDay[],
  change: (entry: Entry<number>) => Entry<number> | [],
): StoredDay[] =>
  days.map((day) => ({
    ...day,
    content: { ...day.content, entries: day.content.entries.flatMap(change) },
    former: day.former && {
      ...day.former,
      content: { ...day.former.content, entries: day.former.content.entries.flatMap(change) },
    },
  }));

/** The days with what is said of a budget as it is by now. */
export function withBudget({ record }: Pick<StoredTrip, 'record'>, days: StoredDay[]): StoredDay[] {
  const records = days.map((day) => day.record);
  return mapEntries(days, (entry) => {
    const money = budgetIn(entry);
    return money ? note(budgetNote(money, records, peopleOn(record))) : entry;
  });
}

const isOwn = (entry: Entry<number>): boolean =>
  entry.is === 'note' && entry.said.some(({ say }) => /^(?:budget|diet|gentle|steep)_/.test(say));

/** The days without what they say of their traveller's money and health. */
const withoutOwnNotes = (days: StoredDay[]): StoredDay[] =>
  mapEntries(days, (entry) => (isOwn(entry) ? [] : entry));

/** The same trip as if nobody had asked for it: its towns with their days, and how one gets around. */
function openRequest({ request }: StoredTrip, days: StoredDay[]): PlanRequest {
  const stays: { place: string; count: number }[] = [];
  for (const { record } of days) {
    const [place] = (record.trip_region ?? '').split(', ');
    if (stays.at(-1)?.place === place) stays.at(-1)!.count++;
    else stays.push({ place, count: 1 });
  }
  const means = meansSaid(meansIn(plainText(request.query), request), english);
  const query = [...stays.map((stay) => english.say('days', stay)), ...means].join(', ');
  return { query, focusTags: [], today: request.today, locale: request.locale };
}

/**
 * A trip and its days as somebody gets them: what their traveller has wished for is nobody else's business.
 * One that was planned without an account is whose phone knows it, also once they have signed in.
 */
export const readBy = (reader: number | null, trip: StoredTrip, days: StoredDay[]) =>
  trip.owner === null || reader === trip.owner
    ? { trip, days: withBudget(trip, days) }
    : { trip: { ...trip, request: openRequest(trip, days) }, days: withoutOwnNotes(days) };

/** Whatever is longer was pasted, and is more than a wish. */
const LONGEST = 1000;

/** What the traveller has asked for a trip, in their words. */
export const ownRequest = ({ request, asWritten }: StoredTrip): PlanRequest | undefined =>
  !asWritten && request.query.length <= LONGEST ? request : undefined;
