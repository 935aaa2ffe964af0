import { spotsOfPlaces } from '../../../planner/reading/findPlaces';
import type { FoundPlace } from '../../../planner/reading/ownPlan/ownPlan.types';
import { plainText } from '../../../planner/words/plainText';
import { askedAt, asks } from './changeWords';
import { cityOfDay, type Standing, type Task } from '../plan';
import { dayNamed } from './daysNamed';

interface Named {
  /** "d:36009" for a place of the guide. */
  key: string | null | undefined;
  name: string;
}

/** "用B替换A" names what goes last, "把A替换成B" first. */
const chineseFor = /替换(?![成为掉])/;

/** "Swap the tower for the castle", unlike "swap the tower and the castle". */
const forAnother = / (?:for|gegen|por|contre) /;
const intoAnother = /[にへ](?:変更|変え|替え|換え)|로 ?(?:바꿔|바꾸|변경)/;

export const asksToReplace = ({ plain, plan }: Task) =>
  asks(plain, 'replace') ||
  (asks(plain, 'swap') && forAnother.test(plain)) ||
  (intoAnother.test(plain) && dayNamed(plain, plan.days.length) === null);

/**
 * Which of the named places shall make room for the others: "the tower" in "replace the tower with the
 * castle" and in "the castle instead of the tower".
 */
export function placeToGo(
  { text, plain, plan }: Task,
  inPlan: Standing[],
  others: FoundPlace[],
): Named {
  const cities = [...new Set(plan.days.map(cityOfDay))].filter((city) => city !== null);
  const spots = new Map(cities.flatMap((city) => [...spotsOfPlaces(text, city)]));
  const spotOf = ({ key, name }: Named) => {
    const spot = plain.indexOf(plainText(name));
    return spot >= 0 ? spot : (spots.get(Number(key?.slice(2))) ?? plain.length);
  };
  const named = [
    ...inPlan.map(({ stop }) => ({ key: stop.stop_key, name: stop.name ?? '' })),
    ...others.map(({ place }) => ({ key: `d:${place.id}`, name: place.name })),
  ].sort((a, b) => spotOf(a) - spotOf(b));
  const from = Math.max(askedAt(plain, 'insteadOf'), plain.search(chineseFor));
  return named.find((one) => spotOf(one) > from) ?? named[0]!;
}
