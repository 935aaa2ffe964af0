import { deviceTimeZoneName } from '@/core/client/deviceLocale';
import { getCurrentLocale, writtenIn } from '@/core/texts/texts';
import { countriesHere } from '@/maps/legs/countriesHere';
import { placeOfHelp } from '@/sentences/emergencies/helpNamed';
import {
  countriesNamed,
  countryIn,
  countryOfZone,
  emergencyNumbers,
} from '@/sentences/emergencies/countries';
import { countriesOf } from '@/trips/facts/tripCountries';
import { countryNow } from '@/trips/timing/countryNow';

import type { SavedTrip } from '../offline/savedTrips';
import { emergencyTexts } from './emergencyTexts';
import { findTripsNow } from './tripsNow';

const { t } = emergencyTexts;

interface TripNow {
  /** All countries it leads to. */
  countries: string[];
  /** The one of today's stops, as far as that is known. */
  today?: string;
}

const ofSaved = ({ bundle }: SavedTrip): TripNow => ({
  countries: countriesOf(bundle.trip),
  today: countryNow(bundle),
});

async function tripsNow(): Promise<TripNow[]> {
  const { saved, listed } = await findTripsNow();
  return [...saved.map(ofSaved), ...listed.map((trip) => ({ countries: countriesOf(trip) }))];
}

/**
 * Where somebody is, what was named, and where else the trip leads. A clock that was set at home says
 * less of it than the trip under way, and nothing where the phone knows its position.
 */
async function countriesFor(request: string): Promise<(string | undefined)[]> {
  // Nobody is in Japan who asks for its embassy.
  const named = countriesNamed(request.replace(placeOfHelp(request) ?? '', ' '));
  const [here, trips] = await Promise.all([countriesHere(), tripsNow()]);
  const onTrip = trips.flatMap(({ countries }) => countries);
  const byTrip = trips.flatMap(({ today, countries }) => today ?? countries);
  if (here.length) return [...here, ...named, ...byTrip, ...onTrip];
  const byClock = countryOfZone(deviceTimeZoneName());
  return byClock && onTrip.includes(byClock)
    ? [byClock, ...named, ...byTrip]
    : [...byTrip, byClock, ...named, ...onTrip];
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
