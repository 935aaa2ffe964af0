import { plainText } from '../../planner/words/plainText';
import { tripWords } from '../../planner/words/tripWords';
import { languageOf } from '../orders/languageOf';
import type { Ask, Order, Read } from '../orders/order';
import { planSeen } from '../orders/planSeen';
import { read } from '../orders/read';
import { says } from '../orders/token';
import { visitsOf, type Plan } from '../plan';
import { undoneInPart } from './wishes/asItWas';
import { keptAfterAll } from './wishes/keptAfterAll';
import { asLongAsSaid } from './wishes/asLongAsSaid';
import { isFurther } from './wishes/further';
import { withTold } from './wishes/facts/withTold';
import type { Heard, Message, Understood } from './message';
import { readBefore } from './remarks/climbLeft';
import { offerRead } from './remarks/offer';
import { nameIn } from './replies/questions';
import { withAsked } from './remembered';
import { inLightSaid, withLastWords, withLightMeant } from './wishes/lightSaid';
import { notUpBefore } from './wishes/notUpBefore';
import { forChildren } from './wishes/forChildren';
import { withoutSecond } from './wishes/onlyOne';
import { otherOne, whatCame } from './wishes/otherOne';
import { isAnother, withOthers } from './wishes/othersStay';
import { toShows } from './wishes/toShows';
import { onDayOfTable } from './wishes/tablesUnwanted';
import { withTableMeant } from './wishes/tableMeant';
import { wishesIn } from './wishes/wishesIn';

/** Whoever adds "Da Enzo al 29" need not speak Spanish. */
const withoutNames = (text: string, { days }: Plan) =>
  days
    .flatMap(visitsOf)
    .reduce((rest, { name }) => rest.replace(plainText(name ?? ''), ' '), plainText(text));

/** The wishes of a message, and the language in which they are written. */
export function hear(given: Message): Heard {
  const { message, last, words } = given;
  const plan = withAsked(given.plan, last);
  const wishes = wishesIn(message);
  const text = wishes.map((one) => one.text).join('\n');
  const language = languageOf(withoutNames(text, plan), last?.language ?? words.language);
  return { ...given, plan, wishes, text, language };
}

/** What all wishes of a message say together about a plan. */
function readOn({ days }: Plan, heard: Heard): Read {
  const { wishes, language, today, before, trip, isSecond } = heard;
  const earlier = [...(before ? [before.days] : []), trip];
  const seen = planSeen(days, today, earlier);
  const all = wishes.map(({ text, at }, index) =>
    read(
      text,
      { ...seen, openDay: at },
      language,
      index ? undefined : readBefore(text, seen, heard),
      isSecond,
    ),
  );
  if (all.length === 1) return all[0]!;
  const open = all.find((one) => 'ask' in one);
  const orders = all.flatMap((one) => ('orders' in one ? one.orders : []));
  return open ?? { said: all.flatMap(({ said }) => said), orders };
}

/** What is wanted of the plan before the last change, though it was said of the one after it; null where that is nothing. */
function wantedBefore(found: Read, before: Plan, { plan, last }: Heard): Read | null {
  if (!('orders' in found)) return null;
  const kept = last?.isDone ? keptAfterAll(found, last.read, before, plan) : null;
  if (kept) return { ...found, orders: kept };
  const rest = last?.isDone ? undoneInPart(found, last.read, before, plan) : null;
  // "Monday was fine", and then "Wednesday at ten, too"
  if (rest) return { ...found, orders: rest, goesOn: last!.read.goesOn };
  // "Put it back, and drop the castle instead"
  const others = found.orders.filter((order) => order.do !== 'undo');
  const isBack = others.length > 0 && others.length < found.orders.length;
  return isBack ? { ...found, orders: others } : null;
}

/** What a message says, and on which plan that builds: "No, Thursday" on the one before the last change. */
function readAfter(heard: Heard): Pick<Understood, 'found' | 'base'> {
  const { plan, before, last } = heard;
  const instead = before && last?.isDone ? readOn(before, heard) : null;
  const isOwn = instead && (isFurther(instead, last!.read) || isAnother(instead, last!.read));
  const found = readOn(plan, heard);
  if (before && instead?.isInstead && !isOwn) {
    // "Not that one, the other": of two, the one that is left.
    const isLeft = 'ask' in instead && 'orders' in found && says(found.said.flat(), 'other');
    return { found: withOthers(isLeft ? found : instead, last!.read), base: before };
  }
  const earlier = before ? wantedBefore(found, before, heard) : null;
  return before && earlier ? { found: earlier, base: before } : { found, base: plan };
}

/** The name that nobody knows, as it is written in this message or was in the last one. */
function unknownName(found: Read, { text, last }: Heard): string | undefined {
  if (!('ask' in found) || found.ask.about !== 'word') return undefined;
  const { said } = found.ask;
  const earlier = plainText(last?.name ?? '').includes(said) ? last?.name : undefined;
  return nameIn(text, said, found.said.flat()) ?? earlier;
}

export function understand(heard: Heard): Understood {
  const { offer, plan } = heard;
  const { found: read, base } = offer ? { found: offerRead(offer), base: plan } : readAfter(heard);
  const told = offer ? read : withTableMeant(withTold(read, heard, base), heard);
  const found = offer ? read : withLightMeant(told, heard);
  return {
    ...heard,
    // Whoever writes French reads French, whatever the app speaks.
    words: tripWords(heard.language),
    found,
    base,
    isInstead: base !== heard.plan,
    name: unknownName(found, heard),
    openDay: heard.wishes[0]?.at,
  };
}

/** What can be done at once, if only a part of what is asked for; or what has to be asked before that. */
export function wantedNow(message: Understood): { orders: Order[] } | { ask: Ask } {
  const { found, wishes, isInstead, text, language, base, last, offer } = message;
  if (offer) return { orders: [offer] };
  const rest = 'ask' in found && wishes.length === 1 && !isInstead ? found.rest : undefined;
  if ('ask' in found && !rest) return found;
  const said = 'orders' in found ? found.orders : rest!;
  const own = isInstead ? withoutSecond(said, base) : said;
  const about = withLastWords(own, message);
  const lit = inLightSaid(forChildren(own, about, language), about, language);
  const wished = notUpBefore(toShows(lit, base, about), {
    text,
    said: found.said.flat(),
    language,
    plan: base,
  });
  const meant = whatCame(otherOne(wished, message), message);
  return { orders: onDayOfTable(asLongAsSaid(meant, found), found, base, last?.read) };
}
