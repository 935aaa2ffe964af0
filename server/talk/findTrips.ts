import { nameMatcher } from '../../src/sentences/nameMatcher';
import { pickBest } from '../../src/sentences/pickBest';
import { stripFiller } from '../../src/sentences/stripFiller';
import type { Call } from '../core/backend';
import { signedIn, todayOf, wordsFor } from '../core/caller';
import { findNamed } from '../planner/reading/gazetteer';
import type { WishedPlace } from '../planner/reading/wish.types';
import { countryNames } from '../planner/words/countryNames';
import { languageCodes } from '../planner/words/lexicon';
import { tripWords } from '../planner/words/tripWords';
import { regionFor } from '../trips/regionFor';
import { tripList } from '../trips/tripList';
import { tripsOf, type StoredTrip } from '../trips/trips';

/** A trip with its name, and where it leads, in the caller's language. */
type NamedTrip = StoredTrip & { name: string; region: string };

/** The caller's trips in the order and with the names of their list. */
export function tripsOfCaller(call: Call): NamedTrip[] {
  const trips = tripsOf(call.get('backend')).ofOwner(signedIn(call).id, 'user_trip');
  const words = wordsFor(call);
  return tripList(trips, todayOf(call), words).map(({ id, name }) => {
    const trip = trips.find((one) => one.id === id)!;
    return { ...trip, name: name ?? '', region: regionFor(trip.record, words) ?? '' };
  });
}

const inAllLanguages = (name: string) => languageCodes.map((code) => tripWords(code).place(name));

/** A trip may have its name in another language than the one that is spoken. */
function namesOf(place: WishedPlace | null): string[] {
  if (place?.type === 'city') return inAllLanguages(place.city.city);
  if (place?.type === 'region') return inAllLanguages(place.name);
  return place?.type === 'country' ? (countryNames().get(place.code) ?? []) : [];
}

/** What holds all words of a name scores at least this. */
const WHOLE = 0.85;

const placeNamed = (name: string) => findNamed(name) ?? findNamed(stripFiller(name));

/** The trips whose name fits, else those that lead there, else those that visit a place of the name. */
function tripsNamed(call: Call, trips: NamedTrip[], name: string): NamedTrip[] {
  const place = placeNamed(name);
  const matches = nameMatcher(name, ...namesOf(place));
  if (!matches.named) return trips;
  // A town that is known has its whole name there: Seville is not in the Villa Borghese.
  const fits = (called: string | null | undefined) => {
    const score = matches(called);
    return place && score < WHOLE ? 0 : score;
  };
  const best = (scoreOf: (trip: NamedTrip) => number) =>
    pickBest(trips.map((item) => ({ item, score: scoreOf(item) })));
  const highest = (names: (string | null | undefined)[]) => Math.max(0, ...names.map(fits));

  const called = best((trip) => fits(trip.name));
  if (called.length) return called;
  const isInCountry = ({ record }: StoredTrip) =>
    place?.type === 'country' && !!record.country_codes?.includes(place.code);
  const days = ({ id }: StoredTrip) => tripsOf(call.get('backend')).days(id);
  const leading = best((trip) =>
    isInCountry(trip)
      ? 1
      : highest([trip.record.region, ...days(trip).map(({ record }) => record.trip_region)]),
  );
  if (leading.length) return leading;
  return best((trip) =>
    highest(
      days(trip).flatMap(({ record }) =>
        (record.destinations ?? []).flatMap(({ name, other_names }) => [
          name,
          ...(other_names ?? []),
        ]),
      ),
    ),
  );
}

/** The caller's trips that were meant. `days` decides between trips of one name. */
export function findTrips(call: Call, name: string, days: number): NamedTrip[] {
  const found = tripsNamed(call, tripsOfCaller(call), name);
  const asLong = found.filter(({ record }) => !days || record.no_of_days === days);
  return asLong.length || !name ? asLong : found;
}

export const tripOption = ({ id, name, region, record }: NamedTrip) => ({
  id,
  name,
  region,
  no_of_days: record.no_of_days,
  updated_at: record.updated_at,
});
