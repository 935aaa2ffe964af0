import type { DayItinerary, Trip } from '../../src/records/trip';
import { accountsOf } from '../accounts/accounts';
import type { Account, Backend } from '../core/backend';
import { addDays } from '../planner/guide/calendar';
import { clockOf } from '../planner/guide/openHours';
import { deskOf } from '../trips/tripDesk';
import { tripsOf } from '../trips/trips';
import { setSail, type ShipDay } from './cruise';
import samples from './sampleAccounts.json';
import { sampleTrackings } from './sampleTrackings';

type SampleName = keyof typeof samples;

type SampleTrip = Partial<Trip> & {
  query: string;
  starts_in: number;
  days: number;
  /** What its days are counted from. */
  first_day?: 0 | 1;
  /** By the day's number, from 1. */
  flights?: Record<number, Partial<DayItinerary>>;
  /** The number of the day on which a table is booked. */
  table?: number;
  /** Of a cruise, day by day. */
  ship?: ShipDay[];
};

/** With a table for the hour at which the plan has them there. */
const withTable = (record: DayItinerary): DayItinerary => ({
  ...record,
  destinations: record.destinations?.map((stop) => {
    if (!stop.types?.includes('restaurant') || !stop.visit) return stop;
    const start_time = clockOf(stop.visit.from);
    return { ...stop, booking: { source: 'reservation', kind: 'dining', start_time } };
  }),
});

const TRACK_PRICES: SampleName[] = ['maya', 'rosa'];
const A_WHILE = 6 * 60 * 60 * 1000;

export const isSample = (name: unknown): name is SampleName =>
  typeof name === 'string' && Object.hasOwn(samples, name);

/**
 * An account with trips around today. Each day has accounts of its own, since yesterday's trips
 * would no longer be under way.
 */
export function sampleAccount(backend: Backend, name: SampleName, today: string): Account {
  const { now } = backend;
  const accounts = accountsOf(backend);
  const desk = deskOf(backend);
  const stored = tripsOf(backend);
  const { trips, email, full_name, ...settings } = samples[name];
  const account = accounts.signIn('sample', {
    subject: `${name} ${today}`,
    email,
    name: full_name,
  });
  if (account.user.tier) return account;

  for (const {
    query,
    starts_in,
    days,
    first_day: firstDay,
    flights,
    table,
    ship,
    ...more
  } of trips as SampleTrip[]) {
    const from = addDays(today, starts_in);
    const request = {
      query: `${from} to ${addDays(from, days - 1)}: ${query}`,
      focusTags: [],
      today,
      locale: settings.preferred_language,
    };
    const { id } = desk.start(request, account.id, { more, begun: now() - A_WHILE, firstDay });
    for (const day of stored.days(id))
      stored.putDay({
        ...day,
        record: {
          ...(day.record.day_index === table ? withTable(day.record) : day.record),
          ...flights?.[day.record.day_index!],
        },
      });
    if (ship) setSail(backend, id, request, from, ship);
  }
  desk.finishDue();
  if (TRACK_PRICES.includes(name)) sampleTrackings(backend, account.id, today);
  return accounts.update(account.id, { ...settings, tier: 'premium' });
}
