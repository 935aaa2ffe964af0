import { deviceTimeZoneName } from '@/core/client/deviceLocale';
import { withTimeout } from '@/core/client/networkErrors';
import { session } from '@/core/session/session';
import { getCurrentLocale, writtenIn } from '@/core/texts/texts';
import { location } from '@/platform/location/location';
import { placeOfHelp } from '@/sentences/emergencies/callsForHelp';
import {
  countriesNamed,
  countryIn,
  countryOfZone,
  emergencyNumbers,
} from '@/sentences/emergencies/countries';
import { getReadiness, refreshReadiness } from '@/saving/ready/tripReadiness';
import { isNear, mapPositionOf, type Position } from '@/trips/facts/position';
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
/** Nobody who needs help waits longer for the backend's list of trips. */
const PATIENCE_MS = 500;

interface TripNow {
  /** All countries it leads to. */
  countries: string[];
  /** The one of today's stops, as far as that is known. */
  today?: string;
  places: Position[];
}

const ofSaved = ({ ref, bundle }: SavedTrip, at: Position | null) => ({
  id: ref.id,
  countries: bundle.trip.country_codes ?? [],
  today: countryNow(bundle, at),
  places: cachedDestinations([{ ref, bundle }]).flatMap(({ stop }) => mapPositionOf(stop) ?? []),
});

/** The trips under way: those saved on the phone, and those that it knows from the list of all trips. */
async function tripsNow(at: Position | null): Promise<TripNow[]> {
  const { user } = session.store.getState();
  const [saved] = await Promise.all([
    loadCachedTrips().catch(() => []),
    withTimeout(refreshReadiness({ userId: user?.id ?? null }), PATIENCE_MS).catch(() => null),
  ]);
  const whole = tripsUnderWay(saved).map((trip) => ofSaved(trip, at));
  const listed = getReadiness().trips.filter(
    ({ id, active }) => active && !whole.some((trip) => trip.id === id),
  );
  return [
    ...whole,
    ...listed.map(({ countryCodes = [] }) => ({ countries: countryCodes, places: [] })),
  ];
}

/**
 * Where somebody is, what was named, and where else the trip leads. A clock that was set at home says
 * less of it than the trip under way.
 */
async function countriesFor(request: string): Promise<string[]> {
  // Nobody is in Japan who asks for its embassy.
  const named = countriesNamed(request.replace(placeOfHelp(request) ?? '', ' '));
  const byClock = countryOfZone(deviceTimeZoneName()) ?? '';
  // An older one may be from before the flight.
  const at = await location.lastKnown(HOUR_MS).catch(() => null);
  const trips = await tripsNow(at);
  const onTrip = trips.flatMap(({ countries }) => countries);
  const isClockOnTrip = onTrip.includes(byClock);
  const byTrip = (those: TripNow[]) => those.flatMap(({ today, countries }) => today ?? countries);
  const here = at ? trips.filter(({ places }) => isNear(at, places)) : isClockOnTrip ? [] : trips;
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
