import { dietNotes } from '../../../planner/days/dietNotes';
import { cooksFor, suitsDiets } from '../../../planner/guide/diets';
import { readDiets } from '../../../planner/reading/readDiets';
import { plainText } from '../../../planner/words/plainText';
import type { Diet } from '../../../planner/words/lexicon';
import { tell } from '../../../planner/words/said';
import { entriesOf } from '../../../trips/hours/dayEntries';
import { eatingOnly } from '../../doing/tablesFor';
import { tableOf } from '../../doing/tablesTold';
import { carryOut, type Carried } from '../../orders/apply/together/carryOut';
import { dietOf, likeFor } from '../../orders/apply/eating/tablesLike';
import type { Order } from '../../orders/order';
import type { Plan, Work } from '../../plan';

export const dietsIn = (text: string): Diet[] => readDiets(plainText(text)).diets;

/** Orders that name no kitchen of their own: "somewhere safe", "another place". */
const isAny = (order: Order) => order.do === 'eat' && /^(?:other|good|cheap)$/.test(order.like);

/** "I don't eat fish" is no wish for it, and who can't have gluten wants a table without. */
function suited(order: Order, diets: Diet[]): Order {
  if (order.do !== 'eat' || dietOf(order.like)) return order;
  const [own] = dietsIn(order.like);
  const like = (own && likeFor(own)) ?? (suitsDiets(order.like, diets) ? order.like : 'other');
  return { ...order, like };
}

const tablesIn = ({ days }: Plan) =>
  days.flatMap((day) => entriesOf(day).flatMap((one) => tableOf(one) ?? []));

/** What to ask before one orders, unless all the new tables cook for them. */
function notesFor(diets: Diet[], { plan, words }: Work, after: Plan): string[] {
  const had = tablesIn(plan);
  const fresh = tablesIn(after).filter((table) => !had.includes(table));
  const isSure = fresh.length > 0 && fresh.every((table) => cooksFor(table, diets));
  return isSure ? [] : dietNotes(diets).map((note) => tell(note, words));
}

/**
 * Carries orders out for people who say beside them what they can't or won't eat: "another place on Friday, my
 * husband is allergic to seafood". What they have `told` before still holds where they name no kitchen.
 */
export function carryOutFor(text: string, orders: Order[], work: Work, told: Diet[] = []): Carried {
  const diets = [...new Set([...dietsIn(text), ...(orders.some(isAny) ? told : [])])];
  const isEaten = orders.some((order) => order.do === 'eat');
  if (!diets.length || !isEaten) return carryOut(orders, work);
  const own = orders.map((order) => suited(order, diets));
  const task = eatingOnly(work, diets);
  // A kitchen that cooks for them is better than one that only isn't against it.
  const like = likeFor(diets[0]!);
  const meant = own.map((order) =>
    like && order.do === 'eat' && order.like === 'other' ? { ...order, like } : order,
  );
  const first = carryOut(meant, task);
  const done = 'refused' in first ? carryOut(own, task) : first;
  if ('refused' in done) return done;
  const notes = notesFor(diets, work, done.plan);
  return { ...done, told: [...new Set([...done.told, ...notes])] };
}
