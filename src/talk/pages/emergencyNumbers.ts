import { deviceTimeZoneName } from '@/core/client/deviceLocale';
import { getCurrentLocale, writtenIn } from '@/core/texts/texts';
import { location } from '@/platform/location/location';
import { placeOfHelp } from '@/sentences/emergencies/callsForHelp';
import {
  countriesNamed,
  countryIn,
  countryOfZone,
  emergencyNumbers,
} from '@/sentences/emergencies/countries';
import { isNear, mapPositionOf } from '@/trips/facts/position';
import { countryNow } from '@/trips/timing/countryNow';

import {
  cachedDestinations,
  loadCachedTrips,
  type SavedTrip,
  tripsUnderWay,
} from '../offline/savedTrips';
import { emergencyTexts } from './emergencyTexts';

const { t } = emergencyTexts;

const HOUR_MS = 3_600_000;

const placesOn = (trip: SavedTrip) =>
  cachedDestinations([trip]).flatMap(({ stop }) => mapPositionOf(stop) ?? []);

/**
 * Where somebody is, what was named, and where else the trip leads. A clock that was set at home says
 * less of it than the trip under way.
 */
async function countriesFor(request: string): Promise<string[]> {
  // Nobody is in Japan who asks for its embassy.
  const named = countriesNamed(request.replace(placeOfHelp(request) ?? '', ' '));
  const byClock = countryOfZone(deviceTimeZoneName()) ?? '';
  const trips = tripsUnderWay(await loadCachedTrips().catch(() => []));
  // An older one may be from before the flight.
  const at = await location.lastKnown(HOUR_MS).catch(() => null);
  const onTrip = trips.flatMap(({ bundle }) => bundle.trip.country_codes ?? []);
  const isClockOnTrip = onTrip.includes(byClock);
  const byTrip = (those: SavedTrip[]) => those.map(({ bundle }) => countryNow(bundle, at) ?? '');
  const here = at ? trips.filter((trip) => isNear(at, placesOn(trip))) : isClockOnTrip ? [] : trips;
  return [
    ...[...byTrip(here), byClock, ...named, ...byTrip(trips)],
    ...(isClockOnTrip ? [] : onTrip),
  ];
}

function numbersIn(code: string): string[] {
  const numbers = emergencyNumbers(code);
  const place = countryIn(getCurrentLocale(), code);
  return numbers ? [t('emergency.numbers', { place, ...numbers })] : [];
}

/** Whom to call, from what the phone knows by itself. */
export async function tellEmergencyNumbers(request: string, language?: string): Promise<string> {
  const countries = new Set(await countriesFor(request));
  return writtenIn(language, () =>
    [...countries].flatMap(numbersIn).concat(t('emergency.anywhere')).join('\n'),
  );
}

/** The same in one line, for where one is. */
export async function whomToCall(request: string, language?: string): Promise<string> {
  const countries = await countriesFor(request);
  return writtenIn(language, () => countries.flatMap(numbersIn)[0] ?? t('emergency.anywhere'));
}
