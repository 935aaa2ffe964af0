import type { ComponentType } from 'react';

import { readCruiseForm } from '../criteria/cruiseResultsRoute';
import { readActivityResults } from '../criteria/activityResultsRoute';
import { readFlightResults } from '../criteria/flightResultsRoute';
import { readRestaurantResults } from '../criteria/restaurantResultsRoute';
import { readHotelResults } from '../criteria/hotelResultsRoute';
import type { SearchCategory } from '../criteria/searchCategories';
import { CarForm } from '../forms/CarForm';
import { CruiseForm } from '../forms/CruiseForm';
import { ActivityForm } from '../forms/ActivityForm';
import { FlightForm } from '../forms/FlightForm';
import { PackageForm } from '../forms/PackageForm';
import { RestaurantForm } from '../forms/RestaurantForm';
import { HotelForm } from '../forms/HotelForm';
import type { ResultsRoute, SearchFormProps } from '../forms/searchForm.types';
import { CruiseResults } from '../results/cruises/CruiseResults';
import { ActivityResults } from '../results/activities/ActivityResults';
import { FlightResults } from '../results/flights/FlightResults';
import { PackageResults } from '../results/packages/PackageResults';
import { RestaurantResults } from '../results/restaurants/RestaurantResults';
import { HotelResults } from '../results/hotels/HotelResults';

interface Views {
  Form: ComponentType<SearchFormProps>;
  /** Beside the form, with the address that would show them as a screen. Null where a partner has them. */
  Results: ComponentType<{ address: ResultsRoute['params'] }> | null;
}

function FlightPane({ address }: { address: ResultsRoute['params'] }) {
  const { search, formId, offers } = readFlightResults(address);
  return <FlightResults embedded params={search} formId={formId} offers={offers} />;
}

function HotelPane({ address }: { address: ResultsRoute['params'] }) {
  const { search, formId, offers } = readHotelResults(address);
  return <HotelResults embedded params={search} formId={formId} offers={offers} />;
}

const CruisePane = ({ address }: { address: ResultsRoute['params'] }) => (
  <CruiseResults embedded form={readCruiseForm(address)} />
);

export const searchViews: Record<SearchCategory['id'], Views> = {
  packages: {
    Form: PackageForm,
    Results: ({ address }) => <PackageResults embedded address={address} />,
  },
  activities: {
    Form: ActivityForm,
    Results: ({ address }) => <ActivityResults embedded {...readActivityResults(address)} />,
  },
  hotels: { Form: HotelForm, Results: HotelPane },
  cruise: { Form: CruiseForm, Results: CruisePane },
  flights: { Form: FlightForm, Results: FlightPane },
  car: { Form: CarForm, Results: null },
  restaurants: {
    Form: RestaurantForm,
    Results: ({ address }) => <RestaurantResults embedded {...readRestaurantResults(address)} />,
  },
};
