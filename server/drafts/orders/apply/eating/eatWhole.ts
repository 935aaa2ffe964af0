import { isDone } from '../../../doing/isDone';
import type { Outcome, Work } from '../../../plan';
import { firstOf } from '../working';
import type { Eat } from './eatenLike';
import { isTaste, oneOf, partsOf } from './tablesLike';

/** A table with all that it is to be, or else with what counts most: "a curry by the river", "risotto or something with fish". */
export function eatWhole(
  order: Eat,
  work: Work,
  eatLike: (order: Eat, work: Work) => Outcome,
): Outcome {
  const like = (one: string) => eatLike({ ...order, like: one }, work);
  const either = oneOf(order.like);
  if (either.length > 1) return firstOf(either.map((one) => () => like(one)));
  const first = like(order.like);
  const parts = partsOf(order.like);
  const isSo = ({ refused }: { refused: string }) => isDone(refused, work.words);
  if ('plan' in first || parts.length < 2 || isSo(first)) return first;
  // Who wants a curry by the river has no steak there.
  // "Traditional, but not too heavy" is no salad bar.
  const main = parts.filter((one) => !/^(?:light|quick)$/.test(one));
  const enough = isTaste(parts[0]!) && main.length ? main : parts.slice(0, 1);
  const closest = firstOf(enough.map((one) => () => like(one)));
  // They have a steak, and are to have a cheaper one: else anything that is.
  const isHad = 'refused' in closest && isSo(closest);
  const other = !isHad ? closest : parts.includes('cheap') ? like('cheap') : first;
  const told = work.words.say('closest_table', {});
  return 'plan' in other ? { ...other, told: [...(other.told ?? []), told] } : other;
}
