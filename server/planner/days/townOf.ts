import { zoneAt } from '../guide/clocks';
import type { Leg } from '../reading/wish.types';
import { countryName } from '../words/countryNames';

/** The town of a stay, whether the guide knows it or not. */
export function townOf({ place }: Pick<Leg, 'place'>) {
  if (place.type === 'city') {
    const { city: name, lat, lng, country, country_code, timezone, airports } = place.city;
    return { name, lat, lng, country, country_code, timezone, airport: airports[0] };
  }
  const { name, lat, lng, country_code } = place.town;
  const timezone = zoneAt(place.town);
  return { name, lat, lng, country: countryName(country_code), country_code, timezone };
}
