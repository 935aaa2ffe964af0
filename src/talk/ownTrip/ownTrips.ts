import { tripApi } from '@/core/client/tripApi';
import { clock } from '@/platform/clock/clock';
import type { DayItinerary, Trip, UserTrip } from '@/records/trip';
import { makeBundle, openBundle } from '@/trips/copies/tripBundle';
import { countriesOf } from '@/trips/facts/tripCountries';
import { calculateEndDate, dateAfter } from '@/trips/facts/tripDates';
import { countriesNamed } from '@/sentences/emergencies/countries';
import { asOwnTrip } from '@/trips/facts/tripKind';
import { fetchTownDetails } from '@/trips/open/fetchTownDetails';
import { fetchTripPage } from '@/trips/open/fetchTripPage';
import { lastSeen } from '@/trips/timing/lastSeen';

import type { CommandContext } from '../commands/command.types';
import { searchUserTrips } from '../commands/searchUserTrips';
import {
  dayNumberOn,
  findNamed,
  loadCachedTrips,
  savedDay,
  scoreTrip,
  todayOn,
  type SavedTrip,
} from '../offline/savedTrips';
import { stayInTown } from './stayInTown';

/** A day of the traveller's own, in whichever trip it falls. */
export interface OwnDay {
  trip: SavedTrip;
  day: DayItinerary;
  /** From 1. */
  number: number;
  date: string;
}

export function dayOn(trip: SavedTrip, date: string): OwnDay | null {
  const number = dayNumberOn(date, trip);
  const day = number && savedDay(trip, number);
  return day ? { trip, day, number, date } : null;
}

/** A trip that isn't saved on the phone, in the form of those that are. */
export async function fetchOwnTrip(id: number, userId: number): Promise<SavedTrip> {
  const ref = { id, type: 'user_trip', userId } as const;
  const trip = asOwnTrip(await tripApi.getTrip(ref), userId);
  const days = trip.day_itineraries ?? [];
  const details = await fetchTownDetails(days);
  const bundle = makeBundle(trip, days, { details }, clock.now());
  return { ref, bundle: { ...openBundle(bundle), traveller: await lastSeen() } };
}

export interface Listed {
  id: number;
  from: string;
  to: string;
  isOver: boolean;
  about: Pick<Trip, 'name' | 'no_of_days' | 'country_codes'>;
  load: () => Promise<SavedTrip>;
}

/** The first and the last day; empty without dates. */
export function datesOf(trip: Pick<Trip, 'from_date' | 'to_date' | 'no_of_days'>) {
  const from = trip.from_date ?? '';
  return { from, to: trip.to_date ?? calculateEndDate(from, trip.no_of_days) ?? from };
}

function timesOf(bundle: Parameters<typeof todayOn>[0]) {
  const dates = datesOf(bundle.trip);
  return { ...dates, isOver: dates.to < todayOn(bundle) };
}

/** Saved trips of a name, or else those that lead to a town or a country of that name in any language. */
function savedTripsNamed(saved: SavedTrip[], name: string): SavedTrip[] {
  const { picked } = findNamed(saved, scoreTrip, name);
  if (picked.length) return picked;
  const there = saved.filter((trip) => stayInTown(trip, name));
  if (there.length) return there;
  const countries = countriesNamed(name);
  return saved.filter(({ bundle }) =>
    countriesOf(bundle.trip).some((code) => countries.includes(code)),
  );
}

/** The traveller's trips, or those of a name: the one under way or the next one comes first. */
export async function listOwnTrips(
  name: string,
  { userId, language }: CommandContext,
  isOnline: boolean,
): Promise<Listed[]> {
  const saved = (await loadCachedTrips()).filter(({ ref }) => ref.type === 'user_trip');
  const found: Listed[] = [];
  if (isOnline) {
    const [list, named] = await Promise.all([
      fetchTripPage(Number(userId), 1),
      name ? searchUserTrips(name, null, language?.split('-')[0]) : null,
    ]);
    for (const trip of list)
      if (!named || named.trips.some(({ id }) => id === String(trip.id)))
        found.push({
          id: trip.id,
          ...timesOf({ trip }),
          about: trip,
          load: async () =>
            saved.find(({ ref }) => ref.id === trip.id) ?? fetchOwnTrip(trip.id, Number(userId)),
        });
  } else
    for (const trip of name ? savedTripsNamed(saved, name) : saved)
      found.push({
        id: trip.ref.id,
        ...timesOf(trip.bundle),
        about: trip.bundle.trip,
        load: async () => trip,
      });
  return found.sort(
    (a, b) =>
      Number(a.isOver) - Number(b.isOver) ||
      (a.isOver ? b.from.localeCompare(a.from) : a.from.localeCompare(b.from)),
  );
}

/** The open trip or else the first. */
export const pickOpen = (trips: Listed[], { tripId }: CommandContext): Listed | undefined =>
  trips.find(({ id }) => String(id) === String(tripId)) ?? trips[0];

/** The trip of that name; without one, the open trip or else the first. */
async function pickOwnTrip(name: string, context: CommandContext, isOnline: boolean) {
  const trips = await listOwnTrips(name, context, isOnline);
  return name ? trips[0] : pickOpen(trips, context);
}

export async function findOwnTrip(
  name: string,
  context: CommandContext,
  isOnline: boolean,
): Promise<SavedTrip | null> {
  return (await pickOwnTrip(name, context, isOnline))?.load() ?? null;
}

/** Which of the traveller's trips is meant, without loading it. */
export const findOwnTripId = async (
  name: string,
  context: CommandContext,
  isOnline: boolean,
): Promise<number | undefined> => (await pickOwnTrip(name, context, isOnline))?.id;

/** The next trip of that name, or the one under way. */
export async function findComingTrip(
  name: string,
  context: CommandContext,
): Promise<number | undefined> {
  const [next] = await listOwnTrips(name, context, true);
  return next && !next.isOver ? next.id : undefined;
}

/** The next trip that has dates, as far as a list tells of it. */
export async function findNextTrip(
  context: CommandContext,
  isOnline: boolean,
): Promise<UserTrip | null> {
  const trips = await listOwnTrips('', context, isOnline);
  const next = trips.find(({ from, isOver }) => from && !isOver);
  if (!next) return null;
  const { id, from: from_date, to: to_date, about } = next;
  return asOwnTrip({ ...about, id, from_date, to_date }, Number(context.userId));
}

/** The next day on which the traveller is on a trip, after today. */
export async function findNextDay(
  today: string,
  context: CommandContext,
  isOnline: boolean,
): Promise<OwnDay | null> {
  const tomorrow = dateAfter(today, 1) ?? '';
  const next = (await listOwnTrips('', context, isOnline)).find(({ to }) => to >= tomorrow);
  const trip = await next?.load();
  if (!next || !trip) return null;
  return dayOn(trip, next.from > tomorrow ? next.from : tomorrow);
}
