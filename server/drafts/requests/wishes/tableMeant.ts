import { entriesOf } from '../../../trips/hours/dayEntries';
import { tableOf } from '../../doing/tablesTold';
import { tablesOf } from '../../orders/apply/eating/eatenLike';
import { likeFor } from '../../orders/apply/eating/tablesLike';
import { foundOn } from '../../orders/apply/found';
import type { Days, Meal, Order, Place, Read, What } from '../../orders/order';
import { beginsWith } from '../../orders/questionTopics';
import { says, type Token } from '../../orders/token';
import type { Language } from '../../orders/wordsOf';
import type { Plan } from '../../plan';
import type { Heard } from '../message';
import { valueOf } from '../remarks/asked';
import { dishIn } from '../remarks/tips/soughtIn';
import { dietsIn } from './eatingSaid';

/** "I can't eat pork, is Figlmüller ok" */
const asks = (text: string, language: Language) =>
  /[?？؟]/.test(text) ||
  text.split(/[,.!;\n] */).some((one) => beginsWith(one, 'asking', language));

/** The restaurants of the plan that a message names, or that have what it doesn't want. */
function tablesUnliked(tokens: Token[], { days }: Plan, dish?: string): What[] {
  const planned = days.flatMap(entriesOf).filter(tableOf);
  const named = tokens.flatMap(({ is, value }) => (is === 'place' ? (value as Place).key : []));
  const served = dish ? tablesOf({ do: 'eat', like: dish, days: null }, { days }) : [];
  const keys = [...named, ...served.flatMap(({ entry }) => entry.stop?.stop_key ?? [])];
  return planned.flatMap(({ stop }) => {
    const { stop_key: key = '', name = '' } = stop ?? {};
    return key && keys.includes(key) ? [{ place: { key, name: name ?? '' } }] : [];
  });
}

/** "Friday's dinner isn't planned, can you pick something?" */
const isUnplanned = (plan: Plan, days: Days, meal?: Meal) =>
  !!meal && !!days && foundOn(plan, { meal }, days).some(({ entry }) => !entry.stop);

/**
 * "A friend joins us on Wednesday night, she's vegan", "that one is too touristy, find us another deli", "can we get a
 * roast anyway?": what is wanted of a table is clear, however it is put.
 */
export function withTableMeant(found: Read, heard: Heard): Read {
  const { text, plan, language } = heard;
  const isLost = 'ask' in found && found.ask.about === 'what';
  const tokens = found.said.flat();
  const [diet] = dietsIn(text).flatMap((one) => likeFor(one) ?? []);
  const dish = dishIn(tokens);
  const isTold = 'orders' in found && !found.orders.length && !!diet;
  if ((!isLost && !isTold) || says(tokens, 'undo', 'drop')) return found;
  const { said, goesOn } = found;
  const read = (orders: Order[]): Read => ({ said, ...(goesOn && { goesOn }), orders });
  // "I fancy artichokes. Where?", "can they do a gluten-free pizza at Ai Marmi?"
  const isOfTable = !!diet && tablesUnliked(tokens, plan).length > 0;
  if (asks(text, language) && (isOfTable || !says(tokens, 'can')))
    return dish || diet ? read([]) : found;
  const isNot = !!dish && !diet && says(tokens, 'no', 'not');
  const instead = tablesUnliked(tokens, plan, isNot ? dish : undefined);
  if (isNot && !instead.length) return read([]);
  const part = valueOf(tokens, 'part');
  const meal = valueOf<Meal>(tokens, 'meal') ?? (part === 'evening' ? 'dinner' : undefined);
  const days = valueOf<number[]>(tokens, 'days') ?? null;
  const isOther = instead.length > 0 && (isNot || says(tokens, 'other', 'instead', 'swap'));
  const any = isOther || isUnplanned(plan, days, meal) ? 'other' : undefined;
  const like = diet ?? (isNot ? undefined : dish) ?? any;
  const order = { days, ...(meal && { meal }), ...(instead.length && { instead }) };
  return like ? read([{ do: 'eat', like, ...order }]) : found;
}
