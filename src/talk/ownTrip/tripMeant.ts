import { isKnownRegion } from '@/sentences/looksNamed';
import { dayAskedAbout } from '@/sentences/matchRequest';
import { parseSpokenDay } from '@/sentences/parseSpokenDay';
import { plainRequest } from '@/sentences/plainRequest';
import { placeAmong } from '@/sentences/tripWish';
import { hear, says } from '@/sentences/understand';

import { inOneSentence } from '../offline/daySummary';
import { savedDay, type SavedTrip } from '../offline/savedTrips';
import { dateNamed } from './dayNamed';
import { datesOf, listOwnTrips, pickOpen, type Listed } from './ownTrips';
import { surenessOf } from './stopsMentioned';
import { planTexts } from './planTexts';
import type { Asked, Teller } from './teller.types';

/** Of the trips that may hold a place, so many are fetched. */
const MOST = 3;

/** The date of a trip that a question names. */
function dateIn({ from, to }: ReturnType<typeof datesOf>, said: string): string | undefined {
  const date = from ? dateNamed(said, from) : undefined;
  return date && date <= to ? date : undefined;
}

/** "Notre-Dame Cathedral" is no other cathedral. */
const WHOLE_NAME = 0.75;

async function findHolding(trips: Listed[], said: string, least: number) {
  for (const { load } of trips) {
    const trip = await load();
    if (surenessOf(trip, said) > least) return trip;
  }
  return null;
}

const isOfDay = (said: string) =>
  dayAskedAbout(said) !== 'today' || says('today', plainRequest(said).text);

interface Meant {
  trip: SavedTrip;
  /** It isn't the one that is open, under way or next, so that an answer has to name it. */
  isOther: boolean;
}

/**
 * The trip that a question is about: on the date that it names, or with the place. Where several fit, and
 * where none does, the one that is open, under way or next.
 */
async function findTripMeant({ said, name, context, isOnline }: Asked): Promise<Meant | null> {
  const trips = await listOwnTrips('', context, isOnline);
  const current = pickOpen(trips, context);
  if (!current) return null;
  const dated = [current, ...trips].find((trip) => dateIn(trip, said));
  if (dated) return { trip: await dated.load(), isOther: dated !== current };
  const trip = await current.load();
  // "Tomorrow" is a day of the trip under way.
  const sure = trips.length === 1 || isOfDay(said) ? 1 : surenessOf(trip, said);
  const isHere = sure >= WHOLE_NAME;
  // Those that are saved can all be looked through, and the backend knows which have such a place.
  const place = name || placeAmong(hear(said), isKnownRegion) || said;
  const named = isHere || !isOnline ? trips : await listOwnTrips(place, context, true);
  // A question without any name fits all trips.
  const isNamed = !isHere && (!isOnline || named.length < trips.length);
  const others = isNamed ? named.filter(({ id }) => id !== current.id) : [];
  const other = await findHolding(
    isOnline ? others.slice(0, MOST) : others,
    said,
    sure && WHOLE_NAME,
  );
  return other ? { trip: other, isOther: true } : { trip, isOther: false };
}

/** "What do we do in Seville on the second day?" has an answer before the trip has its dates. */
function tellUndated(trip: SavedTrip, said: string): () => string {
  const name = trip.bundle.trip.name ?? trip.bundle.trip.region ?? '';
  const number = parseSpokenDay(said)?.day;
  const stops = (number && savedDay(trip, number)?.destinations) || [];
  return () => {
    const answer = inOneSentence(stops.flatMap((stop) => stop.name || []));
    return answer
      ? planTexts.t('own_plan.in_trip', { trip: name, answer })
      : planTexts.t('own_plan.undated', { trip: name });
  };
}

/** Tells of the trip that is meant, and names it where another one would be expected. */
export const tellOfTripMeant =
  (tell: Teller): Teller =>
  async (asked) => {
    const { context } = asked;
    const meant = await findTripMeant(asked);
    if (!meant?.isOther) return tell(asked);
    const { ref, bundle } = meant.trip;
    if (!bundle.trip.from_date) return tellUndated(meant.trip, asked.said);
    const write = await tell({ ...asked, context: { ...context, tripId: String(ref.id) } });
    const trip = bundle.trip.name ?? bundle.trip.region ?? '';
    return (
      write &&
      (() => {
        const answer = write();
        return answer.includes(trip) ? answer : planTexts.t('own_plan.in_trip', { trip, answer });
      })
    );
  };
