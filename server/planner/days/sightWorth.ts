import { isForDrinks } from '../guide/diets';
import { closedWeekdays, windowsOn, type DayFrame } from '../guide/openHours';
import type { CityRecord, Sight } from '../guide/places.types';
import { isBathingTime, seasonIn } from '../guide/season';
import { isHighUp, needsClimbing } from '../guide/stairs';
import type { Taste } from '../reading/wish.types';

const forChildren = ['zoo', 'aquarium', 'theme_park', 'beach', 'park', 'island'];
export const exhibitions = ['museum', 'gallery'];
const notForChildren = ['nightlife', 'theatre'];
const styleTags = ['family_friendly', 'budget', 'mid_range', 'luxury', 'splurge', 'relaxed_pace'];
const onFoot = ['hiking_trails', 'trekking', 'cycling_tours', 'extreme_sports'];
const swimming = ['water_sports', 'diving'];

/** More than all else together. */
const worthOfNamed = 200;

const roofWorth = { winter: 14, wet: 12, mild: 0, summer: -8 };
const openAirWorth = { winter: -12, wet: -10, mild: 4, summer: 10 };

/** Whether a sight is something for who likes this. */
export const meets = ({ tags, kind }: Sight, tag: string): boolean =>
  tags.includes(tag) ||
  (tag === 'art_galleries' && exhibitions.includes(kind)) ||
  (tag === 'markets' && kind === 'market');

export const isStrenuous = (sight: Sight): boolean =>
  needsClimbing(sight) || (!sight.step_free && sight.tags.some((tag) => onFoot.includes(tag)));

/** The traveller has said that they'd rather not, of the sight or of its kind. */
export const isUnwanted = (sight: Sight, { unwanted, avoided, staysLow, named }: Taste): boolean =>
  !!unwanted?.includes(sight.id) ||
  avoided.some((tag) => meets(sight, tag)) ||
  (!!staysLow && isHighUp(sight) && !named.includes(sight.id));

/** Whether a sight is for this traveller, whatever the day. */
export function isFor(sight: Sight, taste: Taste): boolean {
  if (isUnwanted(sight, taste)) return false;
  const isNamed = taste.named.includes(sight.id);
  // Who names a place knows whether they can get up there.
  if (taste.gentle && isStrenuous(sight) && !isNamed) return false;
  if (isForDrinks(sight, taste.diets) && !isNamed) return false;
  if (taste.kids > 0 && notForChildren.includes(sight.kind) && !isNamed) return false;
  return !(taste.budget === 1 && sight.price >= 4);
}

export function suits(sight: Sight, taste: Taste, day: DayFrame): boolean {
  if (windowsOn(sight, day).length === 0) return false;
  // Without dates nobody knows the weekday, so places that seldom open stay out.
  if (!day.date && closedWeekdays(sight).length > 3) return false;
  return isFor(sight, taste);
}

/** How much a sight gives this traveller in this month. `rank` is its place in the city's own list. */
export function sightWorth(
  sight: Sight,
  rank: number,
  taste: Taste,
  city: CityRecord,
  day: DayFrame,
): number {
  const has = (tag: string) => sight.tags.includes(tag);
  const month = Number(day.monthDay.slice(0, 2));
  let worth = 40 - rank * 1.2 + (has('iconic_sites') ? 22 : 0);
  if (taste.named.includes(sight.id)) worth += worthOfNamed;
  // The great museums and palaces take half a day, and people come for them.
  if (has('iconic_sites') && sight.minutes >= 120) worth += 10;

  const wanted = taste.interests.filter((tag) => !styleTags.includes(tag));
  const met = wanted.filter((tag) => meets(sight, tag)).length;
  worth += [0, 55, 70][Math.min(2, met)];
  if (taste.sparing?.some((tag) => meets(sight, tag))) worth -= 45;
  if (sight.kind === 'nightlife' && !wanted.includes('nightlife')) worth -= 45;

  if (taste.kids > 0) {
    worth += has('family_friendly') ? 18 : -22;
    if (forChildren.includes(sight.kind)) worth += 16;
  }
  if (taste.budget === 1) worth += 8 - sight.price * 9;
  if (taste.budget === 3 && (has('luxury') || has('splurge') || sight.price >= 3)) worth += 16;
  if (taste.pace === 'relaxed' && has('relaxed_pace')) worth += 14;

  worth += (sight.indoor ? roofWorth : openAirWorth)[seasonIn(city, month)];
  if ((sight.kind === 'beach' || swimming.some(has)) && !isBathingTime(city.lat, month)) {
    worth -= 45;
  }
  return worth;
}
