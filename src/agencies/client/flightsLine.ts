import type { AgencyFlight } from '@/records/agencyPackage';

import { packageTexts } from './packageTexts';

interface WithFlights {
  flights?: AgencyFlight[] | null;
  international_flights?: boolean;
}

/** "Lisbon → Porto, Porto → Faro" */
export const flightsText = (flights: WithFlights['flights']): string =>
  (flights ?? []).map(({ from, to }) => `${from} → ${to}`).join(', ');

/** Which flights the price includes, or null. */
export function flightsLine(t: typeof packageTexts.t, offer: WithFlights): string | null {
  const flights = flightsText(offer.flights);
  const abroad = offer.international_flights;
  if (flights)
    return t(abroad ? 'package_search.all_flights' : 'package_search.includes_flights', {
      flights,
    });
  return abroad ? t('package_search.international_only') : null;
}
