import { fetchFlightBookings } from '@/booking/bookings/bookingCalls';
import { session } from '@/core/session/session';
import { getCurrentLocale } from '@/core/texts/texts';
import { formatRange, totalRange } from '@/papers/cost/costRange';
import type { FlightStatus } from '@/records/trip';
import { stayOf } from '@/trips/facts/dayStay';
import { stayDates } from '@/trips/facts/stayDates';
import { stopKeyOf } from '@/trips/facts/stopKey';
import { dateAfter, localToday } from '@/trips/facts/tripDates';
import { dayCountOf } from '@/trips/facts/tripDays';
import { buildOfflineDayPlan } from '@/trips/timing/dayPlan';
import { daySchedule } from '@/trips/timing/daySchedule';

import { hourTold } from '../offline/hourTold';
import { savedDay, todayOn, type SavedPlace, type SavedTrip } from '../offline/savedTrips';
import { dateInWords } from './dateInWords';
import { ownQuestionTexts } from './ownQuestionTexts';
import { stayPlaceOf } from './ownPlaces';
import { planTexts } from './planTexts';
import { dayOfStop, findOwnStop } from './ownStops';
import { datesOf, findOwnTrip, listOwnTrips, pickOpen } from './ownTrips';
import { stayInTown } from './stayInTown';
import type { Teller } from './teller.types';
import { townIn } from './townNames';

const { t } = ownQuestionTexts;

/** When a stop of the trip is visited. */
export function tellVisitOf(found: SavedPlace): (() => string) | null {
  const own = dayOfStop(found);
  if (!own) return null;
  const plan = buildOfflineDayPlan(own.trip.bundle, own.number);
  const key = stopKeyOf(found.stop);
  const visit = plan && daySchedule(plan).find(({ stop }) => stop.stopKey === key);
  return () => {
    const told = { date: dateInWords(own.date), place: found.stop.name };
    return visit
      ? t('own_question.visit_at', { ...told, time: hourTold(visit) })
      : t('own_question.visit', told);
  };
}

/** When a stop is visited. Null for what is no stop: "Prague" is the town, and not its castle. */
const tellStop: Teller = async ({ name, context, isOnline }) => {
  const found = await findOwnStop(name, context, isOnline);
  return found && !stayInTown(found.trip, name) ? tellVisitOf(found) : null;
};

/** When a trip begins and ends, or when it leads to the town or the stop that was named. */
export const tellDates: Teller = async (asked) => {
  const { name, context, isOnline } = asked;
  const found = await findOwnTrip(name, context, isOnline);
  const stay = found && stayInTown(found, name);
  const stop = name && !stay ? await tellStop(asked) : null;
  if (stop) return stop;
  const trip = found?.bundle.trip;
  const { from, to } = datesOf(trip ?? {});
  if (!trip) return null;
  if (!from)
    return name ? () => planTexts.t('own_plan.undated', { trip: trip.name ?? trip.region }) : null;
  const count = dayCountOf(trip) ?? 1;
  return () =>
    stay && stay.count < count
      ? t('own_question.town', {
          town: townIn(getCurrentLocale(), stay.town),
          from: dateInWords(stay.from),
          to: dateInWords(stay.to),
          count: stay.count,
        })
      : t('own_question.dates', {
          trip: trip.name ?? trip.region,
          from: dateInWords(from),
          to: dateInWords(to),
          count,
        });
};

/** When a stop is visited. Who asks for a town hears when the trip leads there. */
export const tellVisit: Teller = async (asked) => (await tellStop(asked)) ?? tellDates(asked);

/** What a trip costs, as its page says. */
export const tellCost: Teller = async ({ name, context, isOnline }) => {
  const trip = (await findOwnTrip(name, context, isOnline))?.bundle.trip;
  if (!trip) return null;
  const { cost_estimate: cost } = trip;
  return () => {
    const total = cost && formatRange(getCurrentLocale(), totalRange(cost), cost.currency);
    const told = { trip: trip.name ?? trip.region, total };
    return t(total ? 'own_question.cost' : 'own_question.no_cost', told);
  };
};

/** When one comes to the hotel and leaves it: the one that is left next. */
export const tellNights: Teller = async ({ context, isOnline }) => {
  const trip = await findOwnTrip('', context, isOnline);
  if (!trip) return null;
  const record = trip.bundle.trip;
  const today = todayOn(trip.bundle);
  for (let number = 1; number <= (dayCountOf(record) ?? 0); number += 1) {
    const day = savedDay(trip, number);
    const date = dateAfter(record.from_date, number - 1);
    const dates = day && stayDates(day, record);
    if (!day || !date || !dates || dates.checkOut < today) continue;
    const place = stayPlaceOf({ trip, day, number, date })?.name ?? stayOf(day)?.name;
    if (!place) continue;
    const { checkIn, checkOut } = dates;
    return () =>
      t('own_question.nights', { place, from: dateInWords(checkIn), to: dateInWords(checkOut) });
  }
  return () => t('own_question.no_nights');
};

/** The number of the hotel that is booked for tonight or next. */
export const tellBookingNumber: Teller = async ({ context, isOnline }) => {
  const trip = await findOwnTrip('', context, isOnline);
  if (!trip) return null;
  const { from_date } = trip.bundle.trip;
  const stays = Array.from({ length: dayCountOf(trip.bundle.trip) ?? 0 }, (_, i) => ({
    date: dateAfter(from_date, i) ?? '',
    stay: stayOf(savedDay(trip, i + 1)),
  }));
  const today = todayOn(trip.bundle);
  const booked = stays.find(({ date, stay }) => stay?.confirmation_number && date >= today)?.stay;
  if (!booked) return null;
  const { name, confirmation_number: number } = booked;
  return () => t('own_question.booking_number', { place: name, number });
};

interface SavedFlight {
  date: string;
  number?: string | null;
  status?: FlightStatus | null;
}

/** A booking may tell the hours of a flight, and not its number. */
const isTold = ({ number, status }: SavedFlight) => !!number || !!status?.departure;

function writeFlight({ number, status, date }: SavedFlight): string {
  const time = status?.departure?.at.slice(11, 16);
  const day = status?.departure?.at.slice(0, 10) ?? date;
  const told = { number, time, date: dateInWords(day), minutes: status?.delayMinutes };
  if (!number) return t('own_question.flight_time', told);
  const isLate = status?.status === 'Delayed' && status.delayMinutes;
  if (isLate) return t('own_question.flight_late', told);
  return t(time ? 'own_question.flight_at' : 'own_question.flight', told);
}

function nextFlight(trip: SavedTrip): SavedFlight | undefined {
  const { from_date } = trip.bundle.trip;
  const flights = Array.from({ length: dayCountOf(trip.bundle.trip) ?? 0 }, (_, i) => {
    const day = savedDay(trip, i + 1);
    const date = dateAfter(from_date, i) ?? '';
    return [
      { date, number: day?.arrival_flight_no, status: day?.arrival_flight_status },
      { date, number: day?.departure_flight_no, status: day?.departure_flight_status },
    ];
  }).flat();
  const today = todayOn(trip.bundle);
  return flights.find((flight) => isTold(flight) && flight.date >= today);
}

/** The next flight that was paid for in the app, also where no trip has its date. */
async function nextPaidFlight(): Promise<SavedFlight | undefined> {
  const { user } = session.store.getState();
  const account = user && !user.anonymous ? user.id : null;
  const { bookings } = await fetchFlightBookings(account).catch(() => ({ bookings: [] }));
  return bookings
    .filter(({ status }) => status === 'booked')
    .flatMap(({ itineraries = [] }) => itineraries.map(({ segments }) => segments[0]))
    .map(({ carrierCode, number, departure }) => ({
      date: departure.at.slice(0, 10),
      number: `${carrierCode} ${number}`,
      status: { departure },
    }))
    .filter(({ date }) => date >= localToday())
    .sort((a, b) => (a.status.departure.at < b.status.departure.at ? -1 : 1))[0];
}

/** So many trips are looked through for a flight. */
const MOST_TRIPS = 4;

/** The next flight of the trip that is meant, or where none is, of any. */
export const tellFlight: Teller = async ({ name, context, isOnline }) => {
  const trips = await listOwnTrips(name, context, isOnline);
  const first = name ? trips[0] : pickOpen(trips, context);
  const isMeant = !!name || !!context.tripId;
  const others = isMeant ? [] : trips.filter((trip) => trip !== first && !trip.isOver);
  for (const { load } of [first ?? [], others].flat().slice(0, MOST_TRIPS)) {
    const next = nextFlight(await load());
    if (next) return () => writeFlight(next);
  }
  const paid = !name && isOnline ? await nextPaidFlight() : undefined;
  if (paid) return () => writeFlight(paid);
  return first ? () => t('own_question.no_flight') : null;
};

/** The flight that ends the trip. Without its number, the last day is all that is known. */
export const tellFlightHome: Teller = async ({ name, context, isOnline }) => {
  const trip = await findOwnTrip(name, context, isOnline);
  const date = trip && datesOf(trip.bundle.trip).to;
  if (!trip || !date) return null;
  const day = savedDay(trip, dayCountOf(trip.bundle.trip) ?? 1);
  const home = { date, number: day?.departure_flight_no, status: day?.departure_flight_status };
  return () =>
    isTold(home)
      ? writeFlight(home)
      : t('own_question.no_flight_home', { date: dateInWords(date) });
};
