import type { Read } from '../../../orders/order';
import { isAbout } from '../../../orders/questionTopics';
import type { Plan } from '../../../plan';
import type { Heard } from '../../message';
import { clausesOf } from './clauses';
import { factsIn } from './factsIn';
import { onItsDay, onItsMorning } from './onItsMorning';
import { withFacts } from './withFacts';

/** What was read with what a message tells beside its wishes, or without any: "our train home is at three". */
export function withTold(
  found: Read,
  { text, language }: Pick<Heard, 'text' | 'language'>,
  plan: Plan,
): Read {
  const clauses = clausesOf(text, found.said, language);
  const isOpen = 'ask' in found;
  const read = isOpen ? (found.rest ?? []) : found.orders;
  const orders = onItsDay(onItsMorning(read, clauses), clauses);
  // "Our train is at three, is there time for lunch?", and not "we land at two, does that matter?"
  const isAsked = !orders.length && /[?？؟]/.test(text) && !isAbout(text, 'matters', language);
  const facts = isAsked ? [] : factsIn(clauses, language, plan);
  const told = withFacts(orders, facts);
  if (!isOpen) return { ...found, orders: told };
  // "Check-in is at three, can we drop our bags first?": the plan needn't change for that.
  const isOfRoom = isAbout(text, 'luggage', language) || facts.some(({ is }) => is === 'room');
  const isKnown = isOfRoom || (facts.length > 0 && told.length > 0);
  const { said, goesOn, isInstead, on } = found;
  // "Theatre on Tuesday, curtain up at half past seven" names no place.
  const isTold = found.ask.about === 'what' || (found.ask.about === 'word' && facts.length > 0);
  return isTold && isKnown ? { said, goesOn, isInstead, on, orders: told } : found;
}
