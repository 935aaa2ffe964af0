import { nameMatcher } from '../../src/sentences/nameMatcher';
import { MIN_MATCH_SCORE, pickBest } from '../../src/sentences/pickBest';
import { stripFiller } from '../../src/sentences/stripFiller';
import type { TripStop } from '../../src/records/trip';
import type { Call } from '../core/backend';
import { todayOf } from '../core/caller';
import { allCities, placeById, placesOf } from '../planner/guide/places';
import { type GuidePlace, placeRecord } from '../planner/guide/placeRecord';
import type { Sight } from '../planner/guide/places.types';
import { findNamed } from '../planner/reading/gazetteer';
import { tripsOf } from '../trips/trips';
import type { OwnStop } from './answerQuestion';
import { tripsOfCaller } from './findTrips';
import { todayOn, tripsOn } from './goingOn';

/** More are no choice. */
const MOST = 8;

interface Candidate {
  stop: TripStop;
  /** Where it stands, for a stop of the caller's own trips. */
  day?: { user_day_itinerary_id: number; trip_id: number; user_id: number | null };
  /** Of that day, from 1. */
  number?: number;
  /** Of places that fit equally well, the closest to the traveller is meant. */
  rank: 'in_view' | 'under_way' | 'own' | 'guide';
}

/** What the guide says of a stop; of many it has no more than the name. */
const knownOf = ({ id }: TripStop): Partial<Sight> => placeById(Number(id))?.place ?? {};

function optionOf({ stop, day }: Candidate, confidence: number) {
  const { summary, history } = knownOf(stop);
  return {
    id: stop.id,
    stop_key: stop.stop_key,
    stop_kind: stop.stop_kind,
    share_token: stop.share_token,
    name: stop.name,
    region: stop.place_name ?? stop.region,
    latitude: stop.latitude,
    longitude: stop.longitude,
    photo_url: stop.photos_with_attribution?.[0]?.url,
    editorial_summary: stop.description,
    audio_guide_text: summary && [summary, history].filter(Boolean).join(' '),
    confidence,
    ...day,
  };
}

function stopsOfCaller(call: Call, tripInView: number): Candidate[] {
  const trips = call.get('account') ? tripsOfCaller(call) : [];
  const underWay = tripsOn(trips, todayOn(call, trips, todayOf(call)));
  const rankOf = (trip: (typeof trips)[number]) => {
    if (trip.id === tripInView) return 'in_view';
    return underWay.includes(trip) ? 'under_way' : 'own';
  };
  return trips.flatMap((trip) =>
    tripsOf(call.get('backend'))
      .days(trip.id)
      .flatMap(({ id, record }, at) =>
        (record.destinations ?? []).map((stop) => ({
          stop,
          number: at + 1,
          day: { user_day_itinerary_id: id, trip_id: trip.id, user_id: trip.owner },
          rank: rankOf(trip),
        })),
      ),
  );
}

const ranks: Candidate['rank'][] = ['in_view', 'under_way', 'own'];

/** The stops of the caller's trips, those of the trip under way before all others. */
export const ownStops = (call: Call): OwnStop[] =>
  stopsOfCaller(call, 0)
    .sort((one, other) => ranks.indexOf(one.rank) - ranks.indexOf(other.rank))
    .map(({ stop, number }) => ({ stop, day: number! }));

let guide: Candidate[] | null = null;

const placesOfGuide = (): Candidate[] =>
  (guide ??= allCities().flatMap((city) =>
    placesOf(city).map((found) => ({
      stop: placeRecord(found as GuidePlace, city),
      rank: 'guide' as const,
    })),
  ));

const namesOf = ({ stop }: Candidate) =>
  [stop.name, stop.en_name, ...(stop.other_names ?? [])].filter((name) => !!name);

/** One shared word is no match, unless nothing else was said. */
function sharesWords(said: string, place: Candidate): boolean {
  const words = stripFiller(said).split(' ');
  const shared = words.filter((word) => {
    const fits = nameMatcher(word);
    return namesOf(place).some((name) => fits(name) >= MIN_MATCH_SCORE);
  });
  return shared.length >= Math.min(2, words.length);
}

/** "Stop" is no name for a bus stop somewhere in the world. */
const isNamed = (said: string, place: Candidate): boolean =>
  namesOf(place).some((name) => nameMatcher(name)(said) && said.length * 3 >= name!.length);

function bestOf(places: Candidate[], said: string) {
  const fits = nameMatcher(said);
  const scored = places.map((place) => {
    const score = Math.max(...namesOf(place).map(fits));
    return { item: { place, score }, score };
  });
  return pickBest(scored)
    .filter(({ place, score }) => score === 1 || sharesWords(said, place))
    .filter(({ place: { stop } }, at, all) => {
      return at === all.findIndex(({ place }) => place.stop.stop_key === stop.stop_key);
    });
}

/** "Lisbonne" is the town, and not its cathedral. */
function townNamed(name: string): Candidate | undefined {
  const town = findNamed(name);
  return town?.type === 'city'
    ? placesOfGuide().find(({ stop }) => stop.name === town.city.city)
    : undefined;
}

/** The places that were meant, the likeliest first: the trip under way comes before all others. */
export function placesMeant(call: Call, name: string, tripInView: number) {
  const town = townNamed(name);
  if (town) return [optionOf(town, 1)];
  const own = stopsOfCaller(call, tripInView);
  const ofRank = (rank: Candidate['rank']) => own.filter((place) => place.rank === rank);
  for (const rank of ranks) {
    const found = bestOf(ofRank(rank), name);
    if (found.length) return answer(found);
  }
  const found = bestOf(placesOfGuide(), name).filter(({ place }) => isNamed(name, place));
  // What fits so many is a kind of place.
  return found.length > MOST ? [] : answer(found);
}

const answer = (found: ReturnType<typeof bestOf>) =>
  found.slice(0, MOST).map(({ place, score }) => optionOf(place, score));
