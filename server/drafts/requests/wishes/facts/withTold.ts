import { plainText } from '../../../../planner/words/plainText';
import type { Order, Place, Read } from '../../../orders/order';
import { isAbout } from '../../../orders/questionTopics';
import { isSight, isStrange, says, type Token } from '../../../orders/token';
import type { Plan } from '../../../plan';
import type { Heard } from '../../message';
import { clausesOf, type Clause } from './clauses';
import { factsIn } from './factsIn';
import { corrected } from './corrected';
import type { Fact } from './fact';
import { withDinner, withFacts } from './withFacts';

/** So many letters at the end of a message are about the last word. */
const TAG = 12;

type Told = Pick<Heard, 'text' | 'language' | 'last'>;

/** "What do you suggest for the first evening? We arrive around five.": that is told, whatever was asked before. */
function toldAfter(text: string, said: Token[][]): { text: string; said: Token[][] } | null {
  const own = plainText(text.slice(text.search(/[?？؟][^?？؟]*$/) + 1)).trim();
  const isOwn = (tokens: Token[]) => tokens.every((token) => own.includes(token.said));
  return own ? { text: own, said: said.filter(isOwn) } : null;
}

/** "Let's have dinner early that day, we've got a train at eight" is no way home, where another day was spoken of. */
function thatDay(fact: Fact, found: Read): Fact {
  const said = found.said.flat();
  const [first, ...more] = 'orders' in found ? found.orders.flatMap(({ days }) => days ?? []) : [];
  const isMeant = fact.is === 'leaving' && says(said, 'there') && !says(said, 'days');
  return isMeant && first !== undefined && first !== fact.on && !more.length
    ? { is: 'others', on: first, said: fact.said, at: fact.said }
    : fact;
}

/** What a message tells beside its wishes, or of what the last one has told. */
export function factsTold(found: Read, { text, language, last }: Told, plan: Plan): Fact[] {
  // "Our train is at three, is there time for lunch?", and not "we land at two, does that matter?"
  const isWish = 'ask' in found || found.orders.length > 0;
  // "So we've got the morning, right?" tells more than it asks.
  const isTold = isAbout(text, 'matters', language) || isAbout(text.slice(-TAG), 'tag', language);
  const isOnlyAsked = !isWish && /[?？؟]/.test(text) && !isTold;
  const told = isOnlyAsked ? toldAfter(text, found.said) : { text, said: found.said };
  if (!told) return [];
  const earlier = last?.facts ?? [];
  const clauses = clausesOf(told.text, told.said, language);
  const facts = factsIn({ clauses, text: told.text, language, plan, earlier }).map((fact) =>
    thatDay(fact, found),
  );
  // "Do we need to book the Anne Frank House?", and then "we got tickets for Friday at five"
  const isNamed = found.said.flat().some((one) => isSight(one) || isStrange(one));
  const isKnown = ({ is, said }: Fact) =>
    is === 'show' &&
    !isNamed &&
    'orders' in found &&
    found.orders.some((order) => order.do === 'put' && order.when?.at === said);
  if (facts.some(isKnown)) return facts.filter((fact) => !isKnown(fact));
  if (isOnlyAsked) return facts.filter(({ is }) => is === 'arrival' || is === 'leaving');
  return facts.length ? facts : corrected(found, earlier);
}

/** "The coach gets in at Victoria at two" names no museum, unless something is to become of that. */
const withoutStations = (clauses: Clause[], orders: Order[]): Token[][] =>
  clauses.map(({ tokens, is }) => {
    const isOnWay =
      (['landing', 'coming', 'leaving', 'wedding', 'appointment'] as const).some(is) &&
      says(tokens, 'hour');
    const isMeant = ({ value }: Token) =>
      JSON.stringify(orders).includes(`"${(value as Place).key}"`);
    return tokens.map((one) =>
      one.is === 'place' && isOnWay && !isMeant(one) ? { is: 'tell', said: one.said } : one,
    );
  });

/** What was read with those facts, or without any wish: "our train home is at three". */
export function withTold(found: Read, facts: Fact[], { text, language }: Told): Read {
  const clauses = clausesOf(text, found.said, language);
  const isOpen = 'ask' in found;
  const wished = isOpen ? (found.rest ?? []) : found.orders;
  // "Our flight's at three", and then "sorry, four" asks for no other flight.
  const isOfFlight = (order: Order) => order.do === 'refuse' && order.why === 'flights';
  // "We go home on Sunday": no trip begins with that.
  const isHome = isAbout(text, 'goingHome', language);
  const orders = wished.filter(
    (order) => !(facts.length && isOfFlight(order)) && !(isHome && order.do === 'trip'),
  );
  const told = withDinner(withFacts(orders, facts));
  const said = withoutStations(clauses, told);
  if (!isOpen) return { ...found, said, orders: told };
  // "Check-in is at three, can we drop our bags first?": the plan needn't change for that.
  const isOfRoom =
    isAbout(text, 'luggage', language) || facts.some(({ is }) => /^(?:room|others)$/.test(is));
  const isKnown = isOfRoom || (facts.length > 0 && told.length > 0);
  const { goesOn, isInstead, on } = found;
  // "Theatre on Tuesday, curtain up at half past seven" names no place.
  const isTold = found.ask.about === 'what' || (found.ask.about === 'word' && facts.length > 0);
  return isTold && isKnown ? { said, goesOn, isInstead, on, orders: told } : found;
}
