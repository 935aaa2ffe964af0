import type { TripStop } from '../../../src/records/trip';
import { findPlaces } from '../../planner/reading/findPlaces';
import type { FoundPlace } from '../../planner/reading/ownPlan/ownPlan.types';
import { capitalsOf } from '../../planner/reading/readPlaces';
import { isKnownWord } from '../../planner/words/lexicon';
import { plainText } from '../../planner/words/plainText';
import { asks, isChangeWord } from './changeWords';
import { cityOfDay, visitsOf, type Task } from './plan';

export interface Standing {
  stop: TripStop;
  at: number;
}

const shortestName = 3;

/** The places of the guide that a request names, and stops of the trip by whatever name they have. */
export function placesNamed({ text, plain, plan }: Task) {
  const cities = [...new Set(plan.days.map(cityOfDay))].filter((city) => city !== null);
  const guide = cities.flatMap((city) => findPlaces(text, city).found);
  const standing = plan.days.flatMap((day, at) => visitsOf(day).map((stop) => ({ stop, at })));
  const isNamed = ({ stop }: Standing) => {
    const name = plainText(stop.name ?? '');
    const isKnown = guide.some(({ place }) => `d:${place.id}` === stop.stop_key);
    return isKnown || (name.length >= shortestName && plain.includes(name));
  };
  const placeInText = ({ stop }: Standing) => plain.indexOf(plainText(stop.name ?? ''));
  const inPlan = standing.filter(isNamed).sort((a, b) => placeInText(a) - placeInText(b));
  const isStanding = ({ place }: FoundPlace) =>
    inPlan.some(({ stop }) => stop.stop_key === `d:${place.id}`);
  return { inPlan, others: guide.filter((found) => !isStanding(found)) };
}

/** "Add the Zorblat Museum": two words with capitals, of which one means nothing to us. */
export function namesUnknown({ text }: Task): boolean {
  const rest = text.replace(/^\P{L}*\p{L}+/u, '');
  const names =
    rest.match(/\p{Lu}[\p{L}'’-]+(?: (?:of|de|du|des|la|le) | )\p{Lu}[\p{L}'’-]+/gu) ?? [];
  return names.some((name) =>
    plainText(name)
      .split(' ')
      .some((word) => !isKnownWord(word) && !isChangeWord(word)),
  );
}

/** A single strange name, or a thing to add, where nothing else in the request is understood. */
export function namesStranger({ text, plain }: Task): boolean {
  const isCapital = capitalsOf(text.replace(/^\P{L}*\p{L}+/u, ''));
  const words = plain.match(/\p{L}{3,}/gu) ?? [];
  const isName = asks(plain, 'add', 'replace') ? () => true : isCapital;
  return words.some((word) => isName(word) && !isKnownWord(word) && !isChangeWord(word));
}
