import type {
  FoundFlight,
  FoundHotel,
  RunStepState,
  TrackingCriteria,
  TrackingSetup,
  TripConciergeRun,
} from '../../src/records/conciergeRun';
import type { Backend, Call } from '../core/backend';
import { wordsFor } from '../core/caller';
import { flightOffers } from '../offers/flights/flightSearch';
import { hotelOffers } from '../offers/hotels/hotelSearch';
import { currencyFor } from '../planner/guide/money';
import { cityOf } from '../planner/guide/places';
import { nameFor } from '../trips/nameFor';
import { type StoredTrip, tripsOf } from '../trips/trips';
import { chipsOf } from './chips';
import { flightSearchFor } from './findPrice';
import { namedIn } from './route';
import type { StoredRun } from './runs';
import { setupsOf } from './setups';
import type { TrackedFlight, TrackedStay } from './tracked';
import { isPinned, tripContext } from './tripContext';

const MOST_RESULTS = 3;

const trackedFor = (backend: Backend, tripId: number) => {
  const all = setupsOf(backend)
    .get(tripId)
    .applied.map(({ tracked }) => tracked);
  return {
    flight: all.find((one): one is TrackedFlight => one.kind === 'flight'),
    stays: all.filter((one): one is TrackedStay => one.kind === 'hotel'),
  };
};

/** What the trackings of a trip were set up for. */
function criteriaOf(call: Call, trip: StoredTrip): TrackingCriteria | null {
  const backend = call.get('backend');
  const { flight, stays } = trackedFor(backend, trip.id);
  if (!flight && !stays.length) return null;
  const [stay] = stays;
  const party = stay && { adults: stay.adults, children_ages: stay.children_ages };
  // What is booked by now isn't tracked any more, and still known.
  const { arrival_from: origin } = trip.record;
  return {
    flight: flight ? namedIn(wordsFor(call), flight) : origin ? { origin, ...party } : null,
    stays: stays.length
      ? stays.map(({ destination }) => ({ city: wordsFor(call).place(destination) }))
      : tripContext(backend, trip.id, wordsFor(call)).stays,
    hotel_party: party,
    pinned_stays: tripsOf(backend).days(trip.id).some(isPinned),
  };
}

function flightsFound(call: Call, tracked: TrackedFlight, currency: string): FoundFlight[] {
  return flightOffers(flightSearchFor(tracked, currency), call.get('backend').now())
    .sort((a, b) => a.price.total - b.price.total)
    .slice(0, MOST_RESULTS)
    .map(({ validatingAirlineCodes, itineraries, price: { total, currency } }) => ({
      validatingAirlineCodes,
      itineraries: itineraries.map(({ segments }) => ({
        stops: segments.length - 1,
        departure: { iataCode: segments[0].departure.iataCode },
        arrival: { iataCode: segments.at(-1)!.arrival.iataCode },
      })),
      price: { grandTotal: total, currency },
    }));
}

function hotelsFound(call: Call, tracked: TrackedStay, currency: string): FoundHotel[] {
  const { checkin: from, checkout: to, rooms, adults, children_ages, hotel_id } = tracked;
  const stay = { from, to, rooms, sleepers: adults + children_ages.length, currency };
  const city = cityOf(Number(hotel_id))!;
  return hotelOffers(city, [], stay, call.get('backend').now(), wordsFor(call))
    .slice(0, MOST_RESULTS)
    .map(({ hotelId, name, rating, offers }) => ({
      hotelId,
      name,
      rating: Number(rating),
      price: offers?.[0]?.price,
    }));
}

function statusOf({ searching, outcome }: StoredRun): string {
  if (outcome) return outcome.error === undefined ? 'completed' : 'failed';
  return searching === null ? 'planning' : 'searching';
}

/** The search for prices goes through its three steps in the time that a trip takes to plan. */
function stepsOf(run: StoredRun, { now, planningTime }: Backend, hasFlight: boolean) {
  const { searching, outcome } = run;
  const failed = outcome?.error !== undefined;
  const done = searching === null ? -1 : Math.floor((3 * (now() - searching)) / planningTime);
  const step = (i: number): RunStepState => {
    if (outcome?.needsInput) return 'skipped';
    if (outcome || done > i) return failed ? 'pending' : 'done';
    return done === i ? 'running' : 'pending';
  };
  const plan = searching !== null ? 'done' : failed ? 'failed' : 'running';
  const flights = outcome && !failed && !hasFlight ? 'skipped' : step(0);
  const states = { plan, flights, hotels: step(1), trackings: step(2) } as const;
  return Object.fromEntries(Object.entries(states).map(([name, state]) => [name, { state }]));
}

export function runRecord(call: Call, run: StoredRun): TripConciergeRun {
  const backend = call.get('backend');
  const { id, tripId, outcome, asked } = run;
  const trip = tripId === null ? null : tripsOf(backend).get(tripId);
  const { flight, stays } =
    trip && outcome ? trackedFor(backend, trip.id) : { flight: undefined, stays: [] };
  const currency = currencyFor(call.get('account')?.user.preferred_currency);
  return {
    id,
    status: statusOf(run),
    needs_input: !!outcome?.needsInput,
    tracking_limit_reached: !!outcome?.isLimited,
    origin: trip?.record.arrival_from || asked.origin || null,
    search_criteria: trip && criteriaOf(call, trip),
    steps: stepsOf(run, backend, !!flight),
    error_message: outcome?.error ?? null,
    user_trip_preference_id: tripId,
    trip: trip && {
      name: nameFor(trip, wordsFor(call)),
      region: trip.record.region,
      no_of_days: trip.record.no_of_days,
    },
    from_date: trip?.record.from_date,
    to_date: trip?.record.to_date,
    flight_results: flight ? flightsFound(call, flight, currency) : [],
    hotel_results: stays[0] ? hotelsFound(call, stays[0], currency) : [],
    trackings: trip && outcome ? chipsOf(call, trip.id) : [],
  };
}

/** The same as the trip itself tells it. */
export const setupRecord = (call: Call, run: StoredRun): TrackingSetup => {
  const { id, status, needs_input, origin, search_criteria } = runRecord(call, run);
  return { run_id: id, status, needs_input, origin, search_criteria };
};
