import { kilometres } from '../guide/distance';
import { allCities } from '../guide/places';
import type { CityRecord } from '../guide/places.types';
import { isBathingTime } from '../guide/season';
import { has } from '../words/lexicon';
import type { ReadDates } from './readDates';
import type { PlanRequest, Taste } from './wish.types';

interface ChosenPlace {
  place: { type: 'city'; city: CityRecord };
  reason: 'near_you' | 'fits_wish';
  /** Set where the choice holds for this month only. */
  month?: number;
}

/** As far as this it is still home. */
const home = 100;

/** A trip without a place: where the traveller is, or the city that suits the wishes best. */
export function choosePlace(
  said: string,
  taste: Taste,
  dates: ReadDates,
  { near, today }: PlanRequest,
): ChosenPlace {
  const here = near && { lat: near.latitude, lng: near.longitude };
  const away = (city: CityRecord) => (here ? kilometres(city, here) : Infinity);
  const wantsWarmth = has(said, 'warm');
  // "Surprise me" leads out of the town that one lives in.
  const leavesHome = wantsWarmth || has(said, 'away');
  const close = allCities().find((city) => away(city) < 60);
  if (close && !leavesHome) return { place: { type: 'city', city: close }, reason: 'near_you' };

  const named = dates.fromDate ? Number(dates.fromDate.slice(5, 7)) : dates.month;
  // Who longs for warmth doesn't want to wait for summer.
  const month = named ?? (wantsWarmth ? (Number(today.slice(5, 7)) % 12) + 1 : null);
  const value = (city: CityRecord) => {
    const suiting = city.sights.filter((sight) =>
      sight.tags.some((tag) => taste.interests.includes(tag)),
    );
    const season = month === null || city.best_months.includes(month) ? 10 : -15;
    const beaches = city.sights.filter(({ kind }) => kind === 'beach').length;
    const isWarm = Math.abs(city.lat) < 46 && (month === null || isBathingTime(city.lat, month));
    const sea = !taste.interests.includes('water_sports') ? 0 : isWarm ? beaches * 5 : -50;
    const warmth = wantsWarmth && !isWarm ? -200 : 0;
    return season + sea + warmth + suiting.length - (here ? away(city) / 400 : 0);
  };
  const [city] = allCities()
    .filter((each) => !leavesHome || away(each) > home)
    .sort((a, b) => value(b) - value(a) || a.id - b.id);
  const place = { type: 'city' as const, city };
  return { place, reason: 'fits_wish', ...(wantsWarmth && month !== null && { month }) };
}
