import { dietNotes } from '../../../planner/days/dietNotes';
import { suitsDiets } from '../../../planner/guide/diets';
import { readDiets } from '../../../planner/reading/readDiets';
import { plainText } from '../../../planner/words/plainText';
import { tell } from '../../../planner/words/said';
import { eatingOnly } from '../../doing/tablesFor';
import { carryOut } from '../../orders/apply/together/carryOut';
import { dietOf } from '../../orders/apply/eating/tablesLike';
import type { Order } from '../../orders/order';
import type { Work } from '../../plan';

/**
 * Carries orders out for people who say beside them what they can't or won't eat: "another place on Friday, my
 * husband is allergic to seafood".
 */
export function carryOutFor(
  text: string,
  orders: Order[],
  work: Work,
): ReturnType<typeof carryOut> {
  const { diets } = readDiets(plainText(text));
  const isEaten = orders.some((order) => order.do === 'eat');
  if (!diets.length || !isEaten) return carryOut(orders, work);
  // "I don't eat fish" is no wish for it.
  const isDish = (like: string) => !!dietOf(like) || suitsDiets(like, diets);
  const suited = orders.map((order) =>
    order.do === 'eat' && !isDish(order.like) ? { ...order, like: 'other' } : order,
  );
  const done = carryOut(suited, eatingOnly(work, diets));
  if ('refused' in done) return done;
  const notes = dietNotes(diets).map((note) => tell(note, work.words));
  return { ...done, told: [...new Set([...done.told, ...notes])] };
}
