import { flightFormRoute, readFlightResults } from '../criteria/flightResultsRoute';
import { latestSearchFormDates } from '../criteria/searchFormDates';
import type { ResultsRoute } from '../forms/searchForm.types';

/** The form that led to these flights, with the dates that were chosen among them. */
export function flightFormAsLeft(results: ResultsRoute | null): Record<string, string> {
  if (!results) return {};
  const { search, formId } = readFlightResults(results.params);
  const dates = formId && latestSearchFormDates(formId);
  return flightFormRoute({ ...search, ...dates }).params;
}
