import type { HotelOffer, HotelRoom } from '../../../src/records/hotelOffer';
import { PRICES, SHARE_ROOM } from '../../planner/days/tripCost';
import { addDays, daysFromTo } from '../../planner/guide/calendar';
import { placeRecord } from '../../planner/guide/placeRecord';
import type { CityRecord, Hotel } from '../../planner/guide/places.types';
import type { TripWords } from '../../planner/words/tripWords';
import { amountIn } from '../amount';
import { localDate } from '../localTime';
import { price } from '../price';
import kinds from './rooms.json';

export interface Stay {
  /** The first night. */
  from: string;
  /** The day of leaving. */
  to: string;
  rooms: number;
  /** Who needs a bed, in all rooms together. */
  sleepers: number;
  currency: string | null | undefined;
}

type Kind = (typeof kinds)[number];

export const MOST_IN_ROOM = Math.max(...kinds.map(({ holds }) => holds));

/** Nobody takes a room for twice as many, unless there is no smaller one. */
function kindsFor({ rooms, sleepers }: Stay): Kind[] {
  const each = Math.ceil(sleepers / rooms);
  return kinds.filter(({ holds }) => holds >= each).slice(0, 3);
}

const nightIn = ({ price: level }: Hotel) => SHARE_ROOM * PRICES.hotel.dollars[level];

function dollarsFor(hotel: Hotel, { from, to, rooms }: Stay, today: string): number {
  const room = { id: `hotel ${hotel.id}`, dollars: nightIn(hotel) };
  const nights = Array.from({ length: daysFromTo(from, to) }, (_, i) => addDays(from, i));
  return rooms * nights.reduce((sum, night) => sum + price(room, night, today), 0);
}

const BOARDS = [
  { board: 'hotel_room_only', refundable: false, share: 1 },
  { board: 'hotel_breakfast', refundable: true, share: 1.16 },
] as const;

/** What can be booked in a hotel, the cheapest first. All its prices come from here. */
export function roomsIn(
  hotel: Hotel,
  city: CityRecord,
  stay: Stay,
  now: number,
  words: TripWords,
): (HotelRoom & Required<Pick<HotelRoom, 'offerId' | 'price' | 'currency'>>)[] {
  const dollars = dollarsFor(hotel, stay, localDate(now, city.timezone));
  return kindsFor(stay)
    .flatMap(({ id, names, holds, share: size }) =>
      BOARDS.map(({ board, refundable, share }) => {
        const { total, currency } = amountIn(dollars * size * share, stay.currency);
        return {
          offerId: [hotel.id, id, refundable ? 'flex' : 'fixed', stay.from, stay.to].join('_'),
          name: names[words.language as keyof typeof names],
          name_original: names.en,
          board: words.say(board, {}),
          price: total,
          currency,
          refundable,
          max_occupancy: holds,
        };
      }),
    )
    .sort((a, b) => a.price - b.price);
}

export function hotelFacts(hotel: Hotel, city: CityRecord, words: TripWords) {
  const { formatted_address } = placeRecord({ type: 'hotel', place: hotel }, city);
  return {
    name: hotel.name,
    rating: hotel.stars,
    address: { formatted: formatted_address, city_name: words.place(city.city) },
    latitude: hotel.lat,
    longitude: hotel.lng,
    description: hotel.summary,
    photos: [`/pictures/place/${hotel.id}.png`],
  };
}

/** The hotels of a city with what they cost. */
export function hotelOffers(
  city: CityRecord,
  stars: number[],
  stay: Stay,
  now: number,
  words: TripWords,
): HotelOffer[] {
  return city.stays
    .filter((hotel) => !stars.length || stars.includes(hotel.stars))
    .map((hotel): HotelOffer => {
      const facts = hotelFacts(hotel, city, words);
      return {
        hotelId: String(hotel.id),
        ...facts,
        thumbnail: facts.photos[0],
        offers: roomsIn(hotel, city, stay, now, words).map(
          ({ offerId: id, price: total, currency, name: category }) => ({
            id,
            price: { total, currency },
            room: { typeEstimated: { category } },
          }),
        ),
      };
    });
}
