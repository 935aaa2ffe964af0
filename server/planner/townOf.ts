import { countryName } from './countryNames';
import type { Leg } from './wish.types';

/** The town of a stay, whether the guide knows it or not. */
export function townOf({ place }: Pick<Leg, 'place'>) {
  if (place.type === 'city') {
    const { city: name, lat, lng, country, country_code } = place.city;
    return { name, lat, lng, country, country_code };
  }
  const { name, lat, lng, country_code } = place.town;
  return { name, lat, lng, country: countryName(country_code), country_code };
}
