import { session } from '@/core/session/session';
import { clock } from '@/platform/clock/clock';
import type { Place } from '@/records/trip';
import { tripCache } from '@/trips/copies/tripCache';
import type { OfflineTripBundle } from '@/trips/copies/tripBundle';
import { daysBetween, parseLocalDate } from '@/trips/facts/tripDates';
import { tripDayNow } from '@/trips/timing/tripDayNow';

/** Names are what recognisers get wrong: these they expect. */
export const MAX_CONTEXT_STRINGS = 80;
export const MAX_RECENT_TERMS = 10;
const REBUILD_AFTER = 300_000;
const SOON = 14;

let tripTerms: string[] = [];
let recentTerms: string[] = [];
let rebuiltAt = -Infinity;
let rebuild: Promise<void> | null = null;

const usable = (terms: unknown[]) =>
  terms
    .map((term) => (typeof term === 'string' ? term.trim() : ''))
    .filter(({ length }) => length >= 2 && length <= 40);

/** The trip under way comes first, then those that begin soon, then what was saved last. */
function rank({ trip, downloadedAt }: OfflineTripBundle): number {
  if (tripDayNow(trip) !== null) return 0;
  const start = parseLocalDate(trip.from_date);
  const days = start ? daysBetween(clock.today(), start) : -1;
  return days > 0 && days <= SOON ? 1 + days / 100 : 1000 - downloadedAt / 1e15;
}

function* namesOf({ trip, destinations, dayItineraries }: OfflineTripBundle) {
  const called = (place?: Place | string | null) =>
    typeof place === 'string' ? place : place?.name;
  yield trip.region;
  for (const { name, en_name, place_name } of destinations.values())
    yield* [name, en_name, place_name];
  for (const day of dayItineraries.values()) {
    yield called(day.location_to_start);
    yield called(day.location_for_sleep);
    for (const { name } of day.destinations ?? []) yield name;
  }
}

async function collect(): Promise<void> {
  const saved = await tripCache.getAllCachedTripIds();
  const read = await Promise.all(saved.map((trip) => tripCache.getTrip(trip).catch(() => null)));
  const trips = read.filter((trip) => !!trip).sort((a, b) => rank(a) - rank(b));
  const terms = new Set<string>();
  for (const trip of trips) {
    for (const name of namesOf(trip)) {
      if (terms.size >= MAX_CONTEXT_STRINGS) break;
      for (const term of usable([name])) terms.add(term);
    }
  }
  tripTerms = [...terms];
}

session.onLeaving('trips', {
  forget() {
    tripTerms = [];
    rebuiltAt = -Infinity;
  },
});

/** Takes the names of the saved trips anew, if some minutes have passed. */
export function refreshSpeechContext({ force = false } = {}): Promise<void> {
  if (rebuild) return rebuild;
  if (!force && clock.running() - rebuiltAt < REBUILD_AFTER) return Promise.resolve();
  rebuild = collect()
    .then(() => void (rebuiltAt = clock.running()))
    .catch((error) => console.warn('[SpeechContext] refresh failed:', error))
    .finally(() => (rebuild = null));
  return rebuild;
}

/** What the traveller has just talked about. */
export function setRecentSpeechTerms(names: string[]): void {
  const distinct = new Map<string, string>();
  for (const term of usable(names)) {
    const key = term.toLowerCase();
    if (!distinct.has(key)) distinct.set(key, term);
  }
  recentTerms = [...distinct.values()].slice(0, MAX_RECENT_TERMS);
}

export function getSpeechContextStrings(): string[] {
  const recent = new Set(recentTerms.map((term) => term.toLowerCase()));
  const others = tripTerms.filter((term) => !recent.has(term.toLowerCase()));
  return [...recentTerms, ...others].slice(0, MAX_CONTEXT_STRINGS);
}
