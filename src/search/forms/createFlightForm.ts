import { clientTexts } from '@/core/client/clientTexts';
import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { createStateStore } from '@/core/tools/createStateStore';
import { latest } from '@/core/tools/latest';
import { isCurrentLocation } from '@/maps/places/currentLocation';
import type { FieldPlace } from '@/maps/places/place.types';
import { network } from '@/platform/network/network';
import type { FlightOffer, FlightSearchParams } from '@/records/flightOffer';
import { type Position, positionOf } from '@/trips/facts/position';

import { searchFlights } from '../criteria/searchFlights';
import { followSearchFormDates, newSearchFormId } from '../criteria/searchFormDates';
import { flightFormTexts } from './flightFormTexts';
import { flightSearchOf, type FlightValues, missingIn } from './flightValues';
import { nearestAirport } from './nearestAirport';

export interface FoundFlights {
  search: FlightSearchParams;
  formId: string;
  offers: FlightOffer[];
}

/** The form behind its fields: it finds the airport nearest to the traveller, and then the flights. */
export function createFlightForm(begin: FlightValues) {
  const formId = newSearchFormId('flight');
  const lookups = latest();
  const searches = latest();
  const store = createStateStore({
    values: begin,
    /** Why there are no flights yet. */
    problem: null as string | null,
    isLocating: false,
    isSearching: false,
  });
  const { getState, setState } = store;
  const change = (values: Partial<FlightValues>) =>
    setState({ values: { ...getState().values, ...values }, problem: null });

  /** Answers whether the airport nearest to there now stands in the form. */
  async function startFrom(position: Position): Promise<boolean> {
    const isCurrent = lookups.begin();
    setState({ isLocating: true, problem: null });
    const airport = await nearestAirport(position).catch(() => null);
    if (!isCurrent()) return false;
    change({ from: { text: airport ?? '' } });
    const problem = airport ? null : flightFormTexts.t('flight.no_airport_nearby');
    setState({ isLocating: false, problem });
    return !!airport;
  }

  async function search(): Promise<FoundFlights | null> {
    const { values, isSearching } = getState();
    if (isSearching) return null;
    if (!network.state().online) {
      setState({ problem: clientTexts.t('common.network_failed') });
      return null;
    }
    const isCurrent = searches.begin();
    setState({ isSearching: true, problem: null });
    const search = flightSearchOf(values);
    try {
      const offers = await searchFlights(search);
      return isCurrent() ? { search, formId, offers } : null;
    } catch (error) {
      const otherwise = flightFormTexts.t('flight.search_failed');
      if (isCurrent()) setState({ problem: getNetworkErrorMessage(error, otherwise) });
      return null;
    } finally {
      if (isCurrent()) setState({ isSearching: false });
    }
  }

  return {
    store,
    change,

    changeOrigin(from: FieldPlace): void {
      lookups.cancel();
      change({ from });
      setState({ isLocating: false });
      const position = positionOf(from);
      if (isCurrentLocation(from) && position) void startFrom(position);
    },

    search,

    /** With what the form was opened with. Whoever has already asked for flights gets them at once. */
    async begin(isAsked: boolean): Promise<FoundFlights | null> {
      const isWanted = searches.begin();
      const { from } = getState().values;
      const position = positionOf(from);
      if (!from.text && position && !(await startFrom(position))) return null;
      return isAsked && isWanted() && !missingIn(getState().values) ? search() : null;
    },

    /** What is still on its way must not open over whatever the traveller looks at by then. */
    leave(): void {
      searches.cancel();
      setState({ isSearching: false });
    },

    /** Follows the dates that are chosen in the results. */
    follow: () =>
      followSearchFormDates(formId, ({ start_date: start, end_date: end }) =>
        change({ start, ...(end && { end }) }),
      ),
  };
}
