import type { Party } from '@/records/flightOffer';
import type { Position } from '@/trips/facts/position';

import { addressWith, monthFirst, shortPosition, twelveHourTime } from './partnerAddress';
import { partnerSite } from './partnerSites';

export interface FlightWish {
  /** Airport codes, or places as they were typed. */
  origin: string;
  destination: string;
  departureDate: string;
  /** Null for one way. */
  returnDate: string | null;
  party: Party;
}

export interface HotelWish {
  destination: string;
  hotelName?: string;
  position?: Position | null;
  checkinDate: string;
  checkoutDate: string;
  rooms: Party[];
}

interface CarStop {
  location: string;
  position?: Position | null;
  date: string;
  /** "13:05" */
  time?: string;
}

export interface CarWish {
  pickup: CarStop;
  dropoff: CarStop;
}

export interface CruiseWish {
  startDate: string;
  endDate: string;
  /** Nights. */
  minDuration?: number;
  maxDuration?: number;
  /** Ids of regions. */
  destinations?: string[];
}

export interface ActivityWish {
  destination: string;
  activityId?: string;
}

const encoded = encodeURIComponent;

export function expediaFlights({ party, returnDate, ...wish }: FlightWish): string {
  const [origin, destination] = [encoded(wish.origin), encoded(wish.destination)];
  const leg = (from: string, to: string, date: string) =>
    `from:${from},to:${to},departure:${monthFirst(date)}TANYT`;
  const { adults, children } = party;
  const kids = children.length ? `,children:${children.length}[${children.join(';')}]` : '';
  return addressWith(`${partnerSite('expedia')}/Flights-Search`, {
    trip: returnDate ? 'roundtrip' : 'oneway',
    leg1: leg(origin, destination, wish.departureDate),
    leg2: returnDate && leg(destination, origin, returnDate),
    passengers: `adults:${adults}${kids},infantinlap:N`,
    options: 'cabinclass:economy,maxhops:1,nopenalty:N',
    mode: 'search',
    pageId: 0,
  });
}

const adultsIn = (rooms: Party[]) => rooms.reduce((sum, { adults }) => sum + adults, 0);
const agesIn = (rooms: Party[]) => rooms.flatMap(({ children }) => children);

/** The fields that Expedia's family of sites reads alike. */
const stay = ({ destination, position, checkinDate, checkoutDate, rooms }: HotelWish) => ({
  destination: encoded(destination),
  latLong: encoded(shortPosition(position)?.join(',') ?? ''),
  startDate: encoded(checkinDate),
  endDate: encoded(checkoutDate),
  adults: adultsIn(rooms),
});

export const hotelsOf = (site: 'expedia' | 'hotelsCom', wish: HotelWish): string =>
  addressWith(`${partnerSite(site)}/Hotel-Search`, {
    ...stay(wish),
    rooms: wish.rooms.length,
    children: agesIn(wish.rooms).length || null,
    childrenAges: agesIn(wish.rooms).join(','),
    hotelName: encoded(wish.hotelName ?? ''),
  });

export const vrboHomes = (wish: HotelWish): string =>
  addressWith(`${partnerSite('vrbo')}/search`, {
    ...stay(wish),
    children: agesIn(wish.rooms)
      .map((age) => `1_${age}`)
      .join('%2C'),
  });

export const agodaHotels = (wish: HotelWish, id: string): string =>
  addressWith(`${partnerSite('agoda')}/search`, {
    city: encoded(wish.destination),
    checkIn: encoded(wish.checkinDate),
    checkOut: encoded(wish.checkoutDate),
    rooms: wish.rooms.length,
    adults: adultsIn(wish.rooms),
    cid: encoded(id),
  });

export function carsOf(site: 'expedia' | 'hotelsCom', { pickup, dropoff }: CarWish): string {
  const isElsewhere = !!dropoff.location && dropoff.location !== pickup.location;
  const [from, to] = [pickup, dropoff].map(({ position }) => shortPosition(position));
  const time = (stop: CarStop) => twelveHourTime(stop.time ?? '10:00');
  const [first, last] = [monthFirst(pickup.date), monthFirst(dropoff.date)];
  return addressWith(`${partnerSite(site)}/carsearch`, {
    locn: encoded(pickup.location),
    olat: from && from[0],
    olon: from && from[1],
    ...(isElsewhere && {
      loc2: encoded(dropoff.location),
      dlat: to && to[0],
      dlon: to && to[1],
    }),
    ...(site === 'expedia'
      ? { date1: first, time1: time(pickup), date2: last, time2: time(dropoff) }
      : {
          d1: encoded(pickup.date),
          d2: encoded(dropoff.date),
          date1: first,
          date2: last,
          time1: time(pickup),
          time2: time(dropoff),
        }),
  });
}

export function expediaCruises(wish: CruiseWish): string {
  const { startDate, endDate, minDuration = 3, maxDuration = 9, destinations = [] } = wish;
  return addressWith(`${partnerSite('expedia')}/swift/cruise`, {
    destinations: encoded(destinations.join(',')),
    startdate: monthFirst(startDate, '-'),
    enddate: monthFirst(endDate, '-'),
    minduration: minDuration,
    maxduration: maxDuration,
  });
}

export const viatorTours = ({ destination, activityId }: ActivityWish, id: string): string =>
  addressWith(
    partnerSite('viator') +
      (activityId ? `/tours/${encoded(activityId)}` : `/${encoded(destination)}/d-g`),
    { pid: encoded(id) },
  );

export const getYourGuideTours = ({ destination, activityId }: ActivityWish, id: string): string =>
  activityId
    ? addressWith(`${partnerSite('getYourGuide')}/activity/${encoded(activityId)}`, {
        partner_id: encoded(id),
      })
    : addressWith(`${partnerSite('getYourGuide')}/s/`, {
        q: encoded(destination),
        partner_id: encoded(id),
      });
