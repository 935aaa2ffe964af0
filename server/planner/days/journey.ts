import { kilometres, type Position } from '../guide/distance';
import { isWholeLand, landOf } from '../guide/land';
import links from './links.json';
import railways from './railways.json';

const { speeds, across, onIslands, seas } = railways;

export interface Journey {
  mode: 'train' | 'plane' | 'car' | 'bus' | 'boat';
  /** From centre to centre, with the time at the airport. */
  minutes: number;
  /** But for a train that we know, these are from station to station. */
  isTimetabled?: boolean;
  km: number;
  /** From the centre to the station or the airport, and into the other town. */
  toStation: number;
  intoTown: number;
  /** Where one changes trains. */
  changes?: string[];
  /** It leaves in the evening, and one sleeps on it. */
  isNightTrain?: boolean;
}

export interface End extends Position {
  name: string;
  country_code: string;
  airport?: Position;
}

const usualWays = links as [string, string, string, number][];

/** Trains that people take without being asked to, with the minutes from station to station. */
export const usualTrains = usualWays.flatMap(([from, to, mode, minutes]) =>
  mode === 'train' ? [[from, to, minutes] as const] : [],
);

const known = new Map(
  usualWays.flatMap(([from, to, mode, minutes]) => [
    [`${from}>${to}`, { mode: mode as Journey['mode'], minutes }],
    [`${to}>${from}`, { mode: mode as Journey['mode'], minutes }],
  ]),
);

const pair = (one: End, other: End) => [one.country_code, other.country_code].sort().join('-');

/** Whether one can come by train from another country. */
export const hasTrainsAbroad = ({ country_code: code }: End): boolean =>
  across.some((countries) => countries.split('-').includes(code));

/** Through trains to the next country are no faster than this. */
const fastestAcross = 80;

/** Whether the sea lies between two towns. */
export const isApart = (from: End, to: End) =>
  landOf(from) !== landOf(to) || seas.includes(pair(from, to));

/** Kilometres an hour along the straight line; null where no train leads from one to the other. */
function trainSpeed(from: End, to: End): number | null {
  const hasRails = isWholeLand(landOf(from)) || onIslands.includes(landOf(from));
  const [here, there] = [from, to].map(({ country_code: code }) =>
    Number(Object.entries(speeds).find(([, countries]) => countries.includes(code))?.[0] ?? 0),
  );
  if (!hasRails || !here || !there) return null;
  if (from.country_code === to.country_code) return here;
  return across.includes(pair(from, to)) ? Math.min(here, there, fastestAcross) : null;
}

function wayByGround(from: End, to: End, km: number): Pick<Journey, 'mode' | 'minutes'> {
  if (isApart(from, to)) return { mode: 'boat', minutes: 60 + Math.round(km * 1.2) };
  const speed = trainSpeed(from, to);
  return { mode: speed ? 'train' : 'bus', minutes: minutesAt(speed ?? 60, km) };
}

const minutesAt = (speed: number, km: number) => 30 + Math.round((km / speed) * 60);

/** How long a train takes between two towns of which only the countries are known; null without one. */
export function trainMinutes(from: End, to: End): number | null {
  const speed = isApart(from, to) ? null : trainSpeed(from, to);
  return speed && minutesAt(speed, kilometres(from, to));
}

/** So much longer may a way be on which one needs no airport. */
const patience = 60;
const toAirport = 45;

/** Minutes that the way to an airport takes beyond the usual ones. */
const farther = (town: End) =>
  Math.max(0, Math.round((town.airport ? kilometres(town, town.airport) : 0) * 1.4) - toAirport);

export function flightBetween(from: End, to: End): Journey {
  const km = Math.round(kilometres(from, to));
  const [there, back] = [from, to].map(farther) as [number, number];
  const minutes = 210 + Math.round(km / 13) + there + back;
  return { mode: 'plane', minutes, km, toStation: toAirport + there, intoTown: 60 + back };
}

/** How one gets from town to town, and how long it takes. */
export function journeyBetween(from: End, to: End): Journey {
  const flight = flightBetween(from, to);
  const { km } = flight;
  const ground = wayByGround(from, to, km);
  const guess = ground.minutes <= flight.minutes + patience ? ground : flight;
  const way = known.get(`${from.name}>${to.name}`) ?? guess;
  return way.mode === 'plane'
    ? { ...flight, minutes: way.minutes }
    : {
        ...way,
        km,
        toStation: 20,
        intoTown: 20,
        isTimetabled: way !== guess && way.mode === 'train',
      };
}

/** On the platform. */
export const boarding = 10;

/** The same with the ways to the first station and from the last. */
export function fromDoorToDoor({ isTimetabled, ...journey }: Journey): Journey {
  const { minutes, toStation, intoTown } = journey;
  return isTimetabled
    ? { ...journey, minutes: toStation + boarding + minutes + intoTown }
    : journey;
}
