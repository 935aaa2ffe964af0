import { latest } from '@/core/tools/latest';
import { isCurrentLocation } from '@/maps/places/currentLocation';
import type { FieldPlace } from '@/maps/places/place.types';
import { type Position, positionOf } from '@/trips/facts/position';

import { searchFlights } from '../criteria/searchFlights';
import { followSearchFormDates, newSearchFormId } from '../criteria/searchFormDates';
import { createSearchForm } from './createSearchForm';
import { flightFormTexts } from './flightFormTexts';
import { flightSearchOf, type FlightValues, missingIn } from './flightValues';
import { nearestAirport } from './nearestAirport';

type End = 'from' | 'to';

/** The form behind its fields: it finds the airport nearest to the traveller, and then the flights. */
export function createFlightForm(values: FlightValues) {
  const formId = newSearchFormId('flight');
  const lookups = latest();
  let lookedUp: End = 'from';
  const { store, change, ...form } = createSearchForm({
    values,
    missing(now) {
      const key = missingIn(now);
      return key && flightFormTexts.t(key);
    },
    findOut: findOrigin,
    searchOf: flightSearchOf,
    find: searchFlights,
    failure: () => flightFormTexts.t('flight.search_failed'),
    formId,
  });
  const { getState, setState } = store;

  /** Answers whether the airport nearest to there now stands at this end. */
  async function findAirport(end: End, position: Position): Promise<boolean> {
    const isCurrent = lookups.begin();
    lookedUp = end;
    setState({ isLocating: true, problem: null });
    const airport = await nearestAirport(position).catch(() => null);
    if (!isCurrent()) return false;
    change({ [end]: { text: airport ?? '' } });
    const problem = airport ? null : flightFormTexts.t('flight.no_airport_nearby');
    setState({ isLocating: false, problem });
    return !!airport;
  }

  async function findOrigin(): Promise<boolean> {
    const { from } = getState().values;
    const position = positionOf(from);
    return from.text || !position ? true : findAirport('from', position);
  }

  function changeEnd(end: End, place: FieldPlace): void {
    if (end === lookedUp) {
      lookups.cancel();
      setState({ isLocating: false });
    }
    change({ [end]: place });
    const position = positionOf(place);
    if (isCurrentLocation(place) && position) void findAirport(end, position);
  }

  return {
    ...form,
    store,
    change,
    changeOrigin: (from: FieldPlace): void => changeEnd('from', from),
    changeDestination: (to: FieldPlace): void => changeEnd('to', to),
    /** Where the traveller is stands at this end, unless something else does by then. */
    async fillIn(end: End, findCity: () => Promise<string>): Promise<void> {
      const isCurrent = lookups.begin();
      lookedUp = end;
      setState({ isLocating: true });
      const text = await findCity();
      if (!isCurrent()) return;
      setState({ isLocating: false });
      if (text && !getState().values[end].text) change({ [end]: { text } });
    },
    /** Follows the dates that are chosen in the results. */
    follow: () => followSearchFormDates(formId, change),
  };
}
