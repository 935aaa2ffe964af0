import { addDays, daysFromTo } from '../../guide/calendar';
import { wordsOf } from '../../words/lexicon';
import { plainText } from '../../words/plainText';
import { hoursBetween } from '../readHours';
import { readTaste } from '../readTaste';
import type { PlanRequest, Taste, Wish } from '../wish.types';
import { emptyDay, knownHotel, ownDays } from './ownDay';
import type { Itinerary, OwnDay, OwnHotel } from './ownPlan.types';
import { type Booking, bookingNumberIn, hotelIn, readBookings } from './readBookings';
import { namedFlight } from './namedFlight';
import { flightsOfDays, hoursFlown, ownFlights } from './ownFlights';
import { type FlownTrip, readFlights } from './readFlights';
import { linesOf, readItinerary } from './readItinerary';
import { withoutMailHeads } from './paperwork';
import { countedOn, type Travellers } from './travellerKind';
import { readTravellers } from './travellers';
import { cityOf, isSameTown, type Town, townOfText, townsOfDays } from './townsOfDays';

interface Stay extends Booking {
  town: Town | null;
  hotel: OwnHotel | null;
}

/** Where each day is spent, from which date on. */
type Spent = Omit<FlownTrip, 'fromDate'> & { fromDate: string | null };

function stayOf(booking: Booking): Stay {
  const { name, text, bookingNumber } = booking;
  // The "Hotel Paris" stands in Rome, and above it there may be a flight from Berlin.
  const [before = '', ...behind] = name ? text.split(name) : [text];
  const town = townOfText(behind.join(' ')) ?? townOfText(before) ?? townOfText(text);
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
    if (at > 0 && !isSameTown(towns[at - 1], towns[at])) named = null;
    named = day.hotel ?? named;
    return { ...day, hotel: booked[at] ?? named };
  });
}

/** Where each day is spent. Flights leave open when one goes on over land, and hotels tell it. */
function townsOn(
  stays: (Stay | undefined)[],
  written: (Town | null | undefined)[],
  flown: Town[] = [],
): Town[] | null {
  const towns: Town[] = [];
  for (const [at, stay] of stays.entries()) {
    const booked = stay?.town;
    const landed = booked && flown.find((town) => isSameTown(town, booked));
    const town = landed ?? written[at] ?? booked ?? towns[at - 1] ?? written.find(Boolean);
    if (!town) return null;
    towns.push(town);
  }
  return towns;
}

/** The bed that is booked for each day. The last morning still begins in that of the night before. */
function bedsOn(stays: (Stay | undefined)[], towns: Town[]): (OwnHotel | null)[] {
  const beds = stays.map((stay) => stay?.hotel ?? null);
  const [before, last] = towns.slice(-2);
  if (before && last && isSameTown(before, last)) beds[beds.length - 1] ??= beds.at(-2) ?? null;
  return beds;
}

/** A trip that the traveller has already: a plan written day by day, or the booking of a hotel or a flight. */
export function readOwnPlan(request: PlanRequest): Wish | null {
  const { today } = request;
  const { rest: lines, named } = readTravellers(withoutMailHeads(linesOf(request.query)));
  const { bookings, rest } = readBookings(lines, today);
  const stays = bookings.map(stayOf);
  const trip = readFlights(rest, today);
  // Who has only a flight there stays as long as the hotel is booked.
  const flown = trip?.isOpen && stays.some(({ hotel }) => hotel) ? null : trip;
  const itinerary = flown
    ? { intro: rest, days: [], length: flown.towns.length, fromDate: flown.fromDate }
    : (readItinerary(rest, today) ?? daysOfStays(stays));
  if (!itinerary) {
    const flight = namedFlight(lines, today);
    if (!flight) return null;
    const { length } = flight.towns;
    const flights = ownFlights(rest, today);
    const hours = hoursFlown(flight.hours, flights, flight.fromDate, length);
    const taste = tasteIn(request, lines, length, 'flight', named);
    return { ...wishFor({ ...flight, hours }, taste), flights };
  }

  const { days, length, fromDate, month = null, intro } = itinerary;
  const stayOn = Array.from({ length }, (_, at) => {
    const date = fromDate && addDays(fromDate, at);
    return stays.find((stay) => date && stay.fromDate <= date && date < stay.toDate);
  });
  const towns = townsOn(stayOn, flown?.towns ?? townsOfDays(itinerary), flown?.towns);
  if (!towns) return null;
  const own = towns.map(emptyDay);
  for (const day of days)
    own.splice(day.index, day.days, ...ownDays(day, cityOf(towns[day.index])));
  const slept = withHotels(own, towns, hotelAbove(intro, towns[0]), bedsOn(stayOn, towns));

  const flights = days.length ? flightsOfDays(itinerary, today) : ownFlights(rest, today);
  const told = flown?.hours ?? hoursBetween(own[0].arrivesAt, own.at(-1)!.leavesAt);
  const hours = hoursFlown(told, flights, fromDate, length);
  const booked = flown ? 'flight' : stays.length ? 'hotel' : null;
  const taste = tasteIn(request, lines, length, booked, named);
  const isOnlyFlown = flown && slept.every(({ hotel }) => !hotel);
  const wish = wishFor({ fromDate, towns, hours }, taste, isOnlyFlown ? undefined : slept);
  return { ...wish, month, flights };
}

const we = new RegExp(wordsOf('we'), 'gu');
const toCustomers =
  /(?<!\p{L})(?:you|your|ihr|ihre|ihren|ihnen|vous|votre|vos|usted|ustedes|su|sus)(?!\p{L})/u;

/**
 * Who travels, and how. The words of a plan tell what to do on its days, not what to add to the others,
 * and its prices what has been booked.
 */
function tasteIn(
  { query, focusTags }: PlanRequest,
  lines: string[],
  days: number,
  booked: 'flight' | 'hotel' | null,
  named: Travellers | null,
): Taste {
  // The times of flights count nobody.
  const said =
    booked === 'flight' ? lines.filter((line) => !/\d[:.h/-]\d/.test(line)).join('\n') : query;
  // "We wish you a pleasant flight"
  const plain = plainText(said);
  const isFirms = booked && (toCustomers.test(plain) || bookingNumberIn(query) !== null);
  const taste = readTaste(isFirms ? plain.replace(we, ' ') : plain, focusTags, days, true);
  const isOne = named?.adults === 1 && !named.kids;
  // A hotel asks for the name of one guest.
  const told = named && (booked === 'flight' || !isOne) ? named : null;
  const counted = booked && countedOn(lines);
  // "2 adults, 1 child", and then only their names
  const isCounted = counted && !named?.kids && counted.adults + counted.kids >= (told?.adults ?? 0);
  return { ...taste, ...(isCounted ? counted : told), interests: focusTags, avoided: [] };
}

function wishFor({ fromDate, towns, hours }: Spent, taste: Taste, own?: OwnDay[]): Wish {
  const days = towns.length;
  const arrivals = towns.flatMap((town, at) =>
    at > 0 && isSameTown(towns[at - 1], town) ? [] : [at],
  );
  return {
    places: arrivals.map((at) => towns[at]),
    stays: arrivals.map((at, leg) => (arrivals[leg + 1] ?? days) - at),
    days,
    daysNamed: true,
    weekend: false,
    fromDate,
    month: null,
    heading: null,
    hotel: null,
    ...hours,
    taste,
    own,
  };
}
