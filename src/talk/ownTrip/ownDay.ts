import { clock } from '@/platform/clock/clock';
import {
  dateAfter,
  isTripActiveOn,
  isTripNear,
  localToday,
  parseLocalDate,
} from '@/trips/facts/tripDates';
import { fetchTripPage } from '@/trips/open/fetchTripPage';
import { tripClock } from '@/trips/timing/tripClock';

import type { CommandContext } from '../commands/command.types';
import {
  dayNumberOn,
  inOrder,
  isThere,
  loadCachedTrips,
  todayOn,
  tripsUnderWay,
  type SavedTrip,
} from '../offline/savedTrips';
import { dayOn, fetchOwnTrip, type OwnDay } from './ownTrips';

const WEEK = ['sunday', 'monday', 'tuesday', 'wednesday', 'thursday', 'friday', 'saturday'];
const AHEAD: Record<string, number> = { today: 0, tomorrow: 1, day_after_tomorrow: 2 };

/** The date of "tomorrow" or of the next "friday", which may be today. */
export function dateOfReference(reference: string, today: string): string {
  const weekday = WEEK.indexOf(reference);
  const untilThen = (weekday - (parseLocalDate(today)?.getDay() ?? 0) + 7) % 7;
  return dateAfter(today, weekday < 0 ? (AHEAD[reference] ?? 0) : untilThen) ?? today;
}

/** Those of the traveller's trips by whose clocks it may be another day than on the phone. */
async function fetchTripsElsewhere(userId: number): Promise<SavedTrip[]> {
  const now = clock.today();
  const elsewhere = (await fetchTripPage(userId, 1)).filter(
    ({ from_date, to_date, timezone }) =>
      isTripNear(from_date, to_date) && tripClock(now, timezone).date !== localToday(now),
  );
  return Promise.all(elsewhere.map(({ id }) => fetchOwnTrip(id, userId)));
}

/** Today where the traveller's trip is, and without one under way on the phone. */
export async function findToday(
  { tripId, userId }: CommandContext,
  isOnline: boolean,
): Promise<string> {
  const saved = inOrder(await loadCachedTrips(), tripId);
  const today = todayOn(...saved.map(({ bundle }) => bundle));
  if (!isOnline || saved.some((trip) => dayNumberOn(today, trip))) return today;
  const others = await fetchTripsElsewhere(Number(userId)).catch(() => []);
  return todayOn(...inOrder(others, tripId).map(({ bundle }) => bundle));
}

function firstOn(date: string, trips: SavedTrip[]): OwnDay | null {
  for (const trip of trips) {
    const own = dayOn(trip, date);
    if (own) return own;
  }
  return null;
}

/** The traveller's trips on a date that aren't saved on the phone. */
async function fetchTripsOn(date: string, userId: number): Promise<SavedTrip[]> {
  const on = parseLocalDate(date) ?? clock.today();
  const list = await fetchTripPage(userId, 1);
  const there = list.filter((trip) => isTripActiveOn(trip.from_date, trip.to_date, on));
  return Promise.all(there.map(({ id }) => fetchOwnTrip(id, userId)));
}

/** While this trip is under way, the traveller is on another one, or at home. */
const isElsewhere = (trip: SavedTrip): boolean =>
  isThere(trip) === false && tripsUnderWay([trip]).length > 0;

/** What the traveller has on a date: by the saved trips, or else by the backend. */
export async function findOwnDay(
  date: string,
  { tripId, userId }: CommandContext,
  isOnline: boolean,
): Promise<OwnDay | null> {
  const trips = await loadCachedTrips();
  const saved = firstOn(date, inOrder(trips, tripId));
  if (!isOnline || (saved && !isElsewhere(saved.trip))) return saved;
  try {
    const others = await fetchTripsOn(date, Number(userId));
    return firstOn(date, inOrder([...trips, ...others], tripId));
  } catch (error) {
    if (saved) return saved;
    throw error;
  }
}
