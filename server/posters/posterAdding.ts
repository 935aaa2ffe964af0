/*
 * Adds finished posters to the answers of three routes. `withPosters` finds the stored trip behind
 * an answer, directly or through its day, and puts the completed posters of its owner into a copy
 * of the answer.
 */
import { Hono } from 'hono';
import type { DayItinerary, Trip } from '../../src/records/trip';
import { adding } from '../core/adding';
import type { Call, ServerEnv } from '../core/backend';
import { tripsOf } from '../trips/trips';
import { posterImages } from './posters';

/** Trips and days carry their finished posters. Stands before their routes. */
export const posterAdding = new Hono<ServerEnv>();

function withPosters<T extends Trip | DayItinerary>(call: Call, answer: T, isDay: boolean): T {
  const backend = call.get('backend');
  const day = isDay && answer.id ? tripsOf(backend).day(Number(answer.id)) : null;
  // A day leads to its trip by `tripId`, while otherwise the answer's own id is that of the trip.
  const trip = tripsOf(backend).get(day?.tripId ?? Number(answer.id));
  if (!trip?.owner || (isDay && !day)) return answer;
  // The posters are those of the trip's owner, whoever asks. The texts the owner wrote are taken
  // out of each record.
  const posters = posterImages(backend, { tripId: trip.id, day }, trip.owner)
    .filter(({ status }) => status === 'completed')
    .map(({ user_overrides: _own, ...poster }) => poster);
  // Without a finished poster the field isn't added at all, not even as an empty list.
  return posters.length ? { ...answer, trip_summary_images: posters } : answer;
}

posterAdding.use(
  '/users/:userId/user_trip_preferences/:preferenceId{\\d+}',
  adding<Trip>((call, trip) => withPosters(call, trip, false)),
);
posterAdding.use(
  '/public_trips/:shareToken',
  adding<{ trip: Trip }>((call, answer) => ({
    ...answer,
    trip: withPosters(call, answer.trip, false),
  })),
);
posterAdding.use(
  '/user_day_itineraries/:dayId{\\d+}',
  adding<DayItinerary>((call, day) => withPosters(call, day, true)),
);
