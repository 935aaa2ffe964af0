import { deviceTimeZoneName } from '@/core/client/deviceLocale';
import { getCurrentLocale, writtenIn } from '@/core/texts/texts';
import { placeOfHelp } from '@/sentences/emergencies/callsForHelp';
import {
  countriesNamed,
  countryIn,
  countryOfZone,
  emergencyNumbers,
} from '@/sentences/emergencies/countries';
import { countryNow } from '@/trips/timing/countryNow';

import { loadCachedTrips, tripsUnderWay } from '../offline/savedTrips';
import { emergencyTexts } from './emergencyTexts';

const { t } = emergencyTexts;

/** Where the phone is, what was named, and where the trip is that the phone's clock doesn't know of. */
async function countriesFor(request: string): Promise<string[]> {
  // Nobody is in Japan who asks for its embassy.
  const named = countriesNamed(request.replace(placeOfHelp(request) ?? '', ' '));
  const here = countryOfZone(deviceTimeZoneName()) ?? '';
  const trips = await loadCachedTrips().catch(() => []);
  const underWay = tripsUnderWay(trips).map(({ bundle }) => bundle);
  const onTrip = underWay.flatMap(({ trip }) => trip.country_codes ?? []);
  return [
    ...[here, ...named],
    ...underWay.map((trip) => countryNow(trip) ?? ''),
    ...(onTrip.includes(here) ? [] : onTrip),
  ];
}

/** Whom to call, from what the phone knows by itself. */
export async function tellEmergencyNumbers(request: string, language?: string): Promise<string> {
  const countries = new Set(await countriesFor(request));
  return writtenIn(language, () =>
    [...countries]
      .flatMap((code) => {
        const numbers = emergencyNumbers(code);
        const place = countryIn(getCurrentLocale(), code);
        return numbers ? t('emergency.numbers', { place, ...numbers }) : [];
      })
      .concat(t('emergency.anywhere'))
      .join('\n'),
  );
}
