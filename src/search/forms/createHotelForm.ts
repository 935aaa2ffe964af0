import { resolveCurrentCity } from '@/core/location/currentCity';
import { latest } from '@/core/tools/latest';
import { isCurrentLocation } from '@/maps/places/currentLocation';
import type { FieldPlace } from '@/maps/places/place.types';
import { positionOf } from '@/trips/facts/position';

import { searchHotels } from '../criteria/searchHotels';
import { followSearchFormDates, newSearchFormId } from '../criteria/searchFormDates';
import { createSearchForm } from './createSearchForm';
import { hotelFormTexts } from './hotelFormTexts';
import { hotelSearchOf, type HotelValues, missingIn } from './hotelValues';

/** The form behind its fields. It knows the name of the city that the traveller is in. */
export function createHotelForm(values: HotelValues) {
  const formId = newSearchFormId('hotel');
  const lookups = latest();
  const { store, change, ...form } = createSearchForm({
    values,
    missing(now) {
      const key = missingIn(now);
      return key && hotelFormTexts.t(key);
    },
    async findOut(): Promise<boolean> {
      const { place } = store.getState().values;
      if (isCurrentLocation(place)) await nameCity(place);
      return true;
    },
    searchOf: hotelSearchOf,
    find: searchHotels,
    failure: () => hotelFormTexts.t('hotel.search_failed'),
    formId,
  });

  /** Hotels are looked for around the position, so nobody has to wait for its name. */
  async function nameCity(place: FieldPlace): Promise<void> {
    const position = positionOf(place);
    const isCurrent = lookups.begin();
    const city = position && (await resolveCurrentCity(position));
    if (city && isCurrent()) change({ place: { ...position, text: city } });
  }

  return {
    ...form,
    store,
    change,
    changePlace(place: FieldPlace): void {
      lookups.cancel();
      change({ place });
      if (isCurrentLocation(place)) void nameCity(place);
    },
    /** Follows the dates that are chosen in the results. */
    follow: () => followSearchFormDates(formId, change),
  };
}
