/*
 * Words the answers about a single day of a trip: how it starts, where one sleeps, when to be
 * aboard, or its places. tellOfDay chooses by topic, and a topic that it doesn't know gets the
 * places. tellStayIn first turns a town into a date and then tells the stay of that day in the
 * same words.
 */
import { clock } from '@/platform/clock/clock';
import type { Position } from '@/platform/location/location.types';
import type { Place } from '@/records/trip';
import { stayOf } from '@/trips/facts/dayStay';
import { buildOfflineDayPlan } from '@/trips/timing/dayPlan';
import { clockText } from '@/trips/timing/moments';
import { zoneOffset } from '@/trips/timing/tripClock';

import { inOneSentence } from '../offline/daySummary';
import { nextStopOf, tellNextStop } from '../offline/nextStop';
import { dateInWords } from './dateInWords';
import { stayPlaceOf } from './ownPlaces';
import { ownTripTexts } from './ownTripTexts';
import { dayOn, findOwnTrip, type OwnDay } from './ownTrips';
import { stayInTown } from './stayInTown';
import type { Teller } from './teller.types';

const { t } = ownTripTexts;

function tellStart({ trip, number }: OwnDay, at?: Position | null): string {
  const next = nextStopOf(trip, number, { at });
  return next ? tellNextStop(next) : t('own_trip.nothing_left');
}

function tellStay(own: OwnDay): string {
  const place: Place | null = stayPlaceOf(own);
  const stay = stayOf(own.day);
  // Only the place has an address, so a stay that is known by its name alone is told without one.
  const name = place?.name ?? stay?.name;
  if (!name) return t('own_trip.no_stay');
  return t(stay?.source === 'suggested' ? 'own_trip.stay_suggested' : 'own_trip.stay', {
    place: [name, place?.formatted_address].filter(Boolean).join(', '),
  });
}

function tellShip({ trip, number }: OwnDay): string {
  const plan = buildOfflineDayPlan(trip.bundle, number);
  if (!plan?.aboardBy) return t('own_trip.no_ship');
  const { at, timezone } = plan.aboardBy;
  const told = { time: clockText(plan.aboardBy) };
  if (at <= clock.now()) return t('own_trip.ship_left', told);
  // Offsets at the hour of boarding are compared, and not the names of the zones: Paris and Rome
  // differ in name but show the same time, so they get the plain text. A plan with aboardBy is
  // taken to have a first stop.
  const [aboard, ashore] = [timezone, plan.stops[0].timezone].map((zone) => zoneOffset(zone, at));
  return t(aboard === ashore ? 'own_trip.ship' : 'own_trip.ship_time', told);
}

export function tellPlaces({ day, date }: OwnDay): string {
  // Where the stay has no key, no stop is left out.
  const stay = stayOf(day)?.stop_key;
  const stops = (day.destinations ?? []).filter(({ stop_key }) => !stay || stop_key !== stay);
  // Stops without a name are skipped. If nothing is left to list, the day's own name stands in,
  // and a day without that too is told as free.
  const places = inOneSentence(stops.flatMap(({ name }) => name || [])) || day.name;
  return places
    ? t('own_trip.day', { date: dateInWords(date), places })
    : t('own_trip.free_day', { date: dateInWords(date) });
}

/** What is asked about a day: how it starts from where the traveller is, the hotel, the ship, or all of it. */
export function tellOfDay(own: OwnDay, about: unknown, at?: Position | null): string {
  switch (about) {
    case 'start':
      return tellStart(own, at);
    case 'stay':
      return tellStay(own);
    case 'ship':
      return tellShip(own);
    default:
      return tellPlaces(own);
  }
}

/** Where one sleeps in the town that was named. */
export const tellStayIn: Teller = async ({ name, today, context, isOnline }) => {
  const trip = name ? await findOwnTrip(name, context, isOnline) : null;
  const stay = trip && stayInTown(trip, name);
  if (!stay) return null;
  // For a stay from Tuesday to Friday, Thursday gives Thursday itself. On Monday or on Saturday,
  // the first day is taken, which is Tuesday.
  const date = stay.from < today && today <= stay.to ? today : stay.from;
  const own = dayOn(trip, date);
  return own && (() => tellStay(own));
};
