import type { ComponentType } from 'react';

import { readFlightResults } from '../criteria/flightResultsRoute';
import type { SearchCategory } from '../criteria/searchCategories';
import { FlightForm } from '../forms/FlightForm';
import type { ResultsRoute, SearchFormProps } from '../forms/searchForm.types';
import { FlightResults } from '../results/FlightResults';

interface Views {
  Form: ComponentType<SearchFormProps>;
  /** Beside the form, with the address that would show them as a screen. */
  Results: ComponentType<{ address: ResultsRoute['params'] }>;
}

function FlightPane({ address }: { address: ResultsRoute['params'] }) {
  const { search, formId, offers } = readFlightResults(address);
  return <FlightResults embedded params={search} formId={formId} offers={offers} />;
}

export const searchViews: Record<SearchCategory['id'], Views> = {
  flights: { Form: FlightForm, Results: FlightPane },
};
