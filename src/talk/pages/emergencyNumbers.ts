import { deviceTimeZoneName } from '@/core/client/deviceLocale';
import { withTimeout } from '@/core/client/networkErrors';
import { reverseGeocodeSafe } from '@/core/location/reverseGeocode';
import { getCurrentLocale, writtenIn } from '@/core/texts/texts';
import { clock } from '@/platform/clock/clock';
import { location } from '@/platform/location/location';
import { placeOfHelp } from '@/sentences/emergencies/callsForHelp';
import {
  countriesNamed,
  countryIn,
  countryOfZone,
  emergencyNumbers,
} from '@/sentences/emergencies/countries';
import { isNear, mapPositionOf, type Position, turnBetween } from '@/trips/facts/position';
import { countryNow } from '@/trips/timing/countryNow';
import { zoneOffset } from '@/trips/timing/tripClock';

import { cachedDestinations, type SavedTrip } from '../offline/savedTrips';
import { emergencyTexts } from './emergencyTexts';
import { findTripsNow } from './tripsNow';

const { t } = emergencyTexts;

const HOUR_MS = 3_600_000;
/** Nobody who needs help waits longer for the name of where they are. */
const PATIENCE_MS = 500;

interface TripNow {
  /** All countries it leads to. */
  countries: string[];
  /** The one of today's stops, as far as that is known. */
  today?: string;
  places: Position[];
}

const ofSaved = ({ ref, bundle }: SavedTrip, at: Position | null): TripNow => ({
  countries: bundle.trip.country_codes ?? [],
  today: countryNow(bundle, at),
  places: cachedDestinations([{ ref, bundle }]).flatMap(({ stop }) => mapPositionOf(stop) ?? []),
});

async function tripsNow(at: Position | null): Promise<TripNow[]> {
  const { saved, listed } = await findTripsNow();
  return [
    ...saved.map((trip) => ofSaved(trip, at)),
    ...listed.map(({ country_codes }) => ({ countries: country_codes ?? [], places: [] })),
  ];
}

async function countryAt({ latitude, longitude }: Position): Promise<string | undefined> {
  const name = withTimeout(reverseGeocodeSafe(latitude, longitude), PATIENCE_MS);
  return (await name.catch(() => null))?.isoCountryCode?.toUpperCase();
}

/** No country's clocks are further from the sun. */
const MOST_MINUTES_OFF = 210;

/** The country of the phone's clock, unless that was set on another side of the world. */
function countryByClock(at: Position | null): string | undefined {
  const zone = deviceTimeZoneName();
  const east = (zoneOffset(zone, clock.now()) ?? 0) / 4;
  const isOff = !!at && Math.abs(turnBetween(at.longitude, east)) * 4 > MOST_MINUTES_OFF;
  return isOff ? undefined : countryOfZone(zone);
}

/**
 * Where somebody is, what was named, and where else the trip leads. A clock that was set at home says
 * less of it than the trip under way, and nothing once the position has the name of a country.
 */
async function countriesFor(request: string): Promise<(string | undefined)[]> {
  // Nobody is in Japan who asks for its embassy.
  const named = countriesNamed(request.replace(placeOfHelp(request) ?? '', ' '));
  // An older one may be from before the flight.
  const at = await location.lastKnown(HOUR_MS).catch(() => null);
  const [byPosition, trips] = await Promise.all([at && countryAt(at), tripsNow(at)]);
  const onTrip = trips.flatMap(({ countries }) => countries);
  const byTrip = (those: TripNow[]) => those.flatMap(({ today, countries }) => today ?? countries);
  if (byPosition) return [byPosition, ...named, ...byTrip(trips), ...onTrip];
  const byClock = countryByClock(at);
  const isClockOnTrip = !!byClock && onTrip.includes(byClock);
  // Of a trip that isn't saved, nobody knows the places.
  const mayBeHere = ({ places }: TripNow) => !at || !places.length || isNear(at, places);
  const here = isClockOnTrip && !at ? [] : trips.filter(mayBeHere);
  return [
    ...[...byTrip(here), byClock, ...named, ...byTrip(trips)],
    ...(isClockOnTrip ? [] : onTrip),
  ];
}

/** Those whose numbers are known, the likeliest first. */
export async function countriesToCall(request: string): Promise<string[]> {
  const countries = new Set(await countriesFor(request));
  return [...countries].filter((code): code is string => !!code && !!emergencyNumbers(code));
}

const numbersIn = (code: string): string =>
  t('emergency.numbers', {
    place: countryIn(getCurrentLocale(), code),
    ...emergencyNumbers(code)!,
  });

/** Whom to call, from what the phone knows by itself. */
export const tellEmergencyNumbers = (countries: readonly string[], language?: string): string =>
  writtenIn(language, () => countries.map(numbersIn).concat(t('emergency.anywhere')).join('\n'));

/** The same in one line, for where one is. */
export async function whomToCall(request: string, language?: string): Promise<string> {
  const [here] = await countriesToCall(request);
  return writtenIn(language, () => (here ? numbersIn(here) : t('emergency.anywhere')));
}
