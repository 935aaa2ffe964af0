import { addDays, daysFromTo } from '../../guide/calendar';
import { plainText } from '../../words/plainText';
import { hoursBetween, type TripHours } from '../readHours';
import { readTaste } from '../readTaste';
import type { PlanRequest, Wish } from '../wish.types';
import { emptyDay, knownHotel, ownDays } from './ownDay';
import type { Itinerary, OwnDay, OwnHotel } from './ownPlan.types';
import { type Booking, bookingNumberIn, hotelIn, readBookings } from './readBookings';
import { namedFlight } from './namedFlight';
import { readFlights } from './readFlights';
import { linesOf, readItinerary } from './readItinerary';
import { withoutTravellers } from './travellers';
import { cityOf, isSameTown, type Town, townOfText, townsOfDays } from './townsOfDays';

interface Stay extends Booking {
  town: Town | null;
  hotel: OwnHotel | null;
}

function stayOf(booking: Booking): Stay {
  const { name, text, bookingNumber } = booking;
  // The "Hotel Paris" stands in Rome.
  const town = townOfText(name ? text.replaceAll(name, ' ') : text) ?? townOfText(text);
  const known = town && knownHotel(name ?? text, cityOf(town));
  const called = known?.name ?? name;
  return { ...booking, town, hotel: called ? { name: called, bookingNumber, known } : null };
}

/** The days from the first night to the last morning, of which nothing else is known. */
function daysOfStays(stays: Stay[]): Itinerary | null {
  const [fromDate] = stays.map((stay) => stay.fromDate).sort();
  const toDate = stays
    .map((stay) => stay.toDate)
    .sort()
    .at(-1);
  if (!fromDate || !toDate) return null;
  return { intro: [], days: [], length: daysFromTo(fromDate, toDate) + 1, fromDate };
}

/** A hotel that is named above the days is that of the first town. */
function hotelAbove(intro: string[], town: Town): OwnHotel | null {
  const name = intro.map(hotelIn).find((found) => found !== null);
  if (!name) return null;
  const known = knownHotel(name, cityOf(town));
  return { name: known?.name ?? name, known, bookingNumber: bookingNumberIn(intro.join('\n')) };
}

/** A hotel that a line names holds until another one follows, or the traveller goes on to another town. */
function withHotels(
  days: OwnDay[],
  towns: Town[],
  above: OwnHotel | null,
  booked: (OwnHotel | null)[],
): OwnDay[] {
  let named = above;
  return days.map((day, at) => {
    if (at > 0 && !isSameTown(towns[at - 1]!, towns[at]!)) named = null;
    named = day.hotel ?? named;
    return { ...day, hotel: booked[at] ?? named };
  });
}

/** A trip that the traveller has already: a plan written day by day, or the booking of a hotel or a flight. */
export function readOwnPlan(request: PlanRequest): Wish | null {
  const { query, today } = request;
  const lines = linesOf(query);
  const { bookings, rest } = readBookings(lines, today);
  const stays = bookings.map(stayOf);
  const flown = bookings.some(({ name }) => name) ? null : readFlights(lines, today);
  const itinerary = flown
    ? null
    : (readItinerary(withoutTravellers(rest), today) ?? daysOfStays(stays));
  if (!itinerary) {
    const flight = flown ?? namedFlight(lines, today);
    return flight && wishFor(request, flight.fromDate, flight.towns, flight.hours);
  }

  const { days, length, fromDate, month = null, intro } = itinerary;
  const written = townsOfDays(itinerary);
  const stayOn = Array.from({ length }, (_, at) => {
    const date = fromDate && addDays(fromDate, at);
    return stays.find((stay) => date && stay.fromDate <= date && date < stay.toDate);
  });
  const towns: Town[] = [];
  for (const [at, stay] of stayOn.entries()) {
    const town = written[at] ?? stay?.town ?? towns[at - 1] ?? written.find(Boolean);
    if (!town) return null;
    towns.push(town);
  }
  const own = towns.map(emptyDay);
  for (const day of days) {
    own.splice(day.index, day.days, ...ownDays(day, cityOf(towns[day.index]!)));
  }
  const booked = stayOn.map((stay) => stay?.hotel ?? null);
  // The last morning still begins in the bed that is booked until then.
  const [before, last] = towns.slice(-2);
  if (before && last && isSameTown(before, last)) booked[length - 1] ??= booked.at(-2) ?? null;
  const above = hotelAbove(intro, towns[0]!);
  const hours = hoursBetween(own[0]!.arrivesAt, own.at(-1)!.leavesAt);
  const wish = wishFor(request, fromDate, towns, hours, withHotels(own, towns, above, booked));
  return { ...wish, month };
}

function wishFor(
  { query, focusTags }: PlanRequest,
  fromDate: string | null,
  towns: Town[],
  hours: TripHours,
  own?: OwnDay[],
): Wish {
  const days = towns.length;
  const arrivals = towns.flatMap((town, at) =>
    at > 0 && isSameTown(towns[at - 1]!, town) ? [] : [at],
  );
  return {
    places: arrivals.map((at) => towns[at]!),
    stays: arrivals.map((at, leg) => (arrivals[leg + 1] ?? days) - at),
    days,
    daysNamed: true,
    weekend: false,
    fromDate,
    month: null,
    heading: null,
    hotel: null,
    ...hours,
    // The words of a plan tell what to do on its days, not what to add to the others, and its prices
    // what has been booked.
    taste: {
      ...readTaste(plainText(query), focusTags, days, true),
      interests: focusTags,
      avoided: [],
    },
    own,
  };
}
