import { nameMatcher } from '../../../../src/sentences/nameMatcher';
import { MIN_MATCH_SCORE, pickBest } from '../../../../src/sentences/pickBest';
import { stripFiller } from '../../../../src/sentences/stripFiller';
import { ownNameOf } from '../../../planner/guide/places';
import type { CityRecord } from '../../../planner/guide/places.types';
import { guidePlaces } from '../../../planner/reading/findPlaces';
import { townsNamedIn } from '../../../planner/reading/readPlaces';
import type { FoundPlace } from '../../../planner/reading/ownPlan/ownPlan.types';
import { isKnownWord } from '../../../planner/words/lexicon';
import { plainText } from '../../../planner/words/plainText';
import { otherNamesOf } from '../../../planner/words/sightNames';
import { isPlainWord } from '../reading/isPlainWord';
import { isChangeWord } from './changeWords';

const namesOf = ({ place }: FoundPlace) =>
  [place.name, ownNameOf(place.id), ...otherNamesOf(place.name)].filter((name) => name !== null);

/** "박물관은" */
const koreanTopic = /(?<=[가-힣]{2})[은는](?= |$)/gu;

/** In characters: who names a place in other words says little more. */
const longestNaming = 500;

/** The place that is meant by "the azulejo museum", as far as there, or in the trip, is only one of the kind. */
export function likelyPlace(
  text: string,
  cities: CityRecord[],
  isStanding: (id: number) => boolean,
): FoundPlace | null {
  if (text.length > longestNaming) return null;
  const words = stripFiller(text)
    .replace(koreanTopic, '')
    .split(' ')
    .filter((word) => word.length > 2 && !isChangeWord(plainText(word)));
  // "A museum" is any, "Seville" the whole town, and a place has the words that make it this one.
  const strange = words.filter(
    (word) =>
      !isKnownWord(plainText(word)) && !isPlainWord(plainText(word)) && !townsNamedIn(word).length,
  );
  if (!strange.length) return null;
  const fits = nameMatcher(words.join(' '));
  const matchers = strange.map((word) => nameMatcher(word));
  const scored = cities.flatMap(guidePlaces).flatMap((place) => {
    const names = namesOf(place);
    const isIt = names.some((name) => matchers.every((each) => each(name) >= MIN_MATCH_SCORE));
    return isIt ? [{ item: place, score: Math.max(...names.map(fits)) }] : [];
  });
  const best = pickBest(scored);
  const standing = best.filter(({ place }) => isStanding(place.id));
  const [found, other] = standing.length ? standing : best;
  return found && !other ? found : null;
}
