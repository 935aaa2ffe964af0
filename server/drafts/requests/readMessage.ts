import { inSimplifiedChinese, plainText } from '../../planner/words/plainText';
import { tripWords } from '../../planner/words/tripWords';
import { dayOf } from '../orders/daySpoken';
import { languageOf } from '../orders/languageOf';
import type { Days, Order, Read } from '../orders/order';
import { planSeen } from '../orders/planSeen';
import { read } from '../orders/read';
import { isWhat, says } from '../orders/token';
import type { Language } from '../orders/wordsOf';
import { visitsOf, type Plan } from '../plan';
import { undoneInPart } from './wishes/asItWas';
import { keptAfterAll } from './wishes/keptAfterAll';
import { besideQuestions } from './wishes/besideQuestions';
import { isFurther } from './wishes/further';
import type { Fact } from './wishes/facts/fact';
import { isToldAnew } from './wishes/facts/corrected';
import { factsTold, withTold } from './wishes/facts/withTold';
import type { Heard, Message, Said, Understood } from './message';
import { readBefore } from './remarks/climbLeft';
import { offerRead } from './remarks/offer';
import { nameIn } from './replies/questions';
import { withAsked } from './remembered';
import { withLightMeant } from './wishes/lightSaid';
import { forHalfADay, withLeastOut } from './wishes/otherDays';
import { withHouseNamed } from './wishes/mealSaidSo';
import { withOneOfNamed } from './wishes/oneOfNamed';
import { isAnother, isOfEarlier, isOfOther, withOthers } from './wishes/othersStay';
import { newIn } from './wishes/stillThere';
import { withTableMeant } from './wishes/tableMeant';
import { withTreatAfter } from './wishes/treatAfter';
import { spentThere, stayingInTown } from './wishes/wholeDayOut';
import { withWholePart } from './wishes/wholePart';
import { wishesIn } from './wishes/wishesIn';

const inCapitals = /(?<=[\p{L}\d,] )\p{Lu}\p{L}*(?: \p{Lu}\p{L}*)+/gu;
/** Whoever adds "Da Enzo al 29" need not speak Spanish. */
const withoutNames = (text: string, { days }: Plan) =>
  days
    .flatMap(visitsOf)
    .reduce((rest, { name }) => rest.replace(plainText(name ?? ''), ' '), plainText(text));

/** In which language a message is. "… mejor el High Line" is Spanish, and German has capitals for more than names. */
function spokenIn(text: string, plan: Plan, own: string): Language {
  const spoken = languageOf(withoutNames(text, plan), own);
  const rest = text.replace(inCapitals, ' ');
  return spoken === 'de' || rest === text ? spoken : languageOf(withoutNames(rest, plan), own);
}

/** The wishes of a message, and the language in which they are written. */
export function hear(given: Message): Heard {
  const { message, last, words } = given;
  const plan = withAsked(given.plan, last);
  const wishes = wishesIn(message);
  const text = wishes.map((one) => one.text).join('\n');
  const language = spokenIn(text, plan, last?.language ?? words.language);
  // "聖母院現在可以進去嗎": what it is about is listed in the other script.
  const plain = (said: string) => (language === 'zh' ? inSimplifiedChinese(said) : said);
  const own = wishes.map((one) => ({ ...one, text: plain(one.text) }));
  return { ...given, plan, wishes: own, text: plain(text), language };
}

/** Keys of what the last message was about, and of what it has put there. */
function spokenOf({ last, before, plan }: Heard): string[] {
  const named = (last && 'orders' in last.read ? last.read.orders : []).flatMap((order) =>
    ('what' in order ? (order.what ?? []) : []).flatMap((what) =>
      typeof what === 'object' && 'place' in what ? what.place.key : [],
    ),
  );
  return [...named, ...(last?.isDone && before ? newIn(plan, before) : [])];
}

/** The day that the last message was about, unless that has only been taken back. */
function dayLately(last: Said | undefined): Days {
  const isBack =
    !!last && 'orders' in last.read && last.read.orders.some(({ do: deed }) => deed === 'undo');
  return isBack ? null : dayOf(last?.read);
}

/** What all wishes of a message say together about a plan. */
function readOn({ days }: Plan, heard: Heard): Read {
  const { wishes, language, today, before, trip, isSecond } = heard;
  const earlier = [...(before ? [before.days] : []), trip];
  const seen = {
    ...planSeen(days, today, earlier),
    lately: spokenOf(heard),
    latelyOn: dayLately(heard.last),
  };
  const all = wishes.map(({ text, at }, index) => {
    const readAs = (said: string) =>
      read(
        said,
        { ...seen, openDay: at },
        language,
        index ? undefined : readBefore(said, seen, heard),
        isSecond,
      );
    return besideQuestions(readAs(text), text, language, readAs);
  });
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
  const found = readOn(plan, heard);
  const old = before && last?.isDone ? readOn(before, heard) : null;
  // What it takes the place of may only be clear beside what has become of that.
  const isLost = !!old && 'ask' in old && old.ask.about === 'what' && 'orders' in found;
  const instead = isLost && found.isInstead ? found : old;
  const isOwn =
    instead &&
    (isFurther(instead, last!.read, heard) ||
      isAnother(instead, last!.read) ||
      isOfOther(instead, last!.read, before!));
  if (before && instead?.isInstead && isOfEarlier(instead, last!.read, before)) {
    const own = readOn(plan, { ...heard, last: undefined });
    return { found: 'orders' in own && own.orders.length ? own : found, base: plan };
  }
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

/** "A boat trip in the evening", and then "oh, our flight on Thursday is at three": that is about no boat trip. */
function isOnlyTold(found: Read, facts: Fact[], last?: Said): boolean {
  const tokens = found.said.flat();
  const isWay = facts.some(({ is }) => is === 'leaving' || is === 'arrival');
  if (!isWay || last?.facts?.length || !('orders' in found) || tokens.some(isWhat)) return false;
  const isBack = found.orders.every(({ do: deed }) => deed === 'undo');
  const isOfOther = found.orders.every(({ do: deed }) => /^(?:put|eat|drop)$/.test(deed));
  // "A beach on Tuesday", and then "oh, we fly home on Tuesday. Monday, then"
  const isThen = ({ days }: Order) => !!days && facts.every(({ on }) => !days.includes(on));
  if (found.isInstead && found.orders.some(isThen)) return false;
  return (isBack || (!!found.isInstead && isOfOther)) && !says(tokens, 'not', 'it', 'undo', 'keep');
}

/** What only the words of a message tell, and no order that was heard of it. */
const meantBeside = [
  withLightMeant,
  withWholePart,
  withLeastOut,
  forHalfADay,
  stayingInTown,
  spentThere,
];

export function understand(heard: Heard): Understood {
  const { offer, plan, before, last } = heard;
  const { found, base: on } = offer ? { found: offerRead(offer), base: plan } : readAfter(heard);
  const facts = offer ? [] : factsTold(found, heard, on);
  // "Sorry, the flight lands at five": the plan is made anew for that.
  const isAnew = !!before && !!last?.isDone && isToldAnew(facts, last.facts ?? []);
  const [read, base] = isOnlyTold(found, facts, last)
    ? [{ ...found, isInstead: undefined, orders: [] }, plan]
    : isAnew && on === plan
      ? [withOthers(found, last.read), before]
      : [found, on];
  const named = withHouseNamed(withTreatAfter(withTold(read, facts, heard)), heard);
  const meant = withTableMeant(named, heard);
  const told = offer ? read : withOneOfNamed(meant, heard);
  return {
    ...heard,
    // Whoever writes French reads French, whatever the app speaks.
    words: tripWords(heard.language),
    found: offer ? read : meantBeside.reduce((now, meant) => meant(now, heard), told),
    facts,
    base,
    isInstead: base !== heard.plan,
    name: unknownName(offer ? read : told, heard),
    openDay: heard.wishes[0]?.at,
  };
}
