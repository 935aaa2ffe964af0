import type { ComponentType } from 'react';

import { readCruiseForm } from '../criteria/cruiseResultsRoute';
import { readFlightResults } from '../criteria/flightResultsRoute';
import type { SearchCategory } from '../criteria/searchCategories';
import { CarForm } from '../forms/CarForm';
import { CruiseForm } from '../forms/CruiseForm';
import { FlightForm } from '../forms/FlightForm';
import type { ResultsRoute, SearchFormProps } from '../forms/searchForm.types';
import { CruiseResults } from '../results/CruiseResults';
import { FlightResults } from '../results/FlightResults';

interface Views {
  Form: ComponentType<SearchFormProps>;
  /** Beside the form, with the address that would show them as a screen. Null where a partner has them. */
  Results: ComponentType<{ address: ResultsRoute['params'] }> | null;
}

function FlightPane({ address }: { address: ResultsRoute['params'] }) {
  const { search, formId, offers } = readFlightResults(address);
  return <FlightResults embedded params={search} formId={formId} offers={offers} />;
}

const CruisePane = ({ address }: { address: ResultsRoute['params'] }) => (
  <CruiseResults embedded form={readCruiseForm(address)} />
);

export const searchViews: Record<SearchCategory['id'], Views> = {
  cruise: { Form: CruiseForm, Results: CruisePane },
  flights: { Form: FlightForm, Results: FlightPane },
  car: { Form: CarForm, Results: null },
};
