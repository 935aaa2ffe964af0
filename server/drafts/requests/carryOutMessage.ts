import { isSame, type DayEntry } from '../../trips/hours/dayEntries';
import { openPlan } from '../hours/behind';
import type { Carried, Undone } from '../orders/apply/together/carryOut';
import { emptiedBy } from '../orders/apply/together/emptied';
import { isKitchen } from '../orders/apply/eating/eatenLike';
import { foundOn, guidePlace } from '../orders/apply/found';
import type { Order, Read } from '../orders/order';
import { isAbout } from '../orders/questionTopics';
import { says } from '../orders/token';
import { keysOn, type Plan } from '../plan';
import { answered } from './replies/answered';
import { isOnlyDrink, likedIn } from './wishes/allOfTable';
import { sameOne } from './wishes/asItStood';
import { withCalledFull } from './wishes/calledFull';
import { carryOutFor, dietsIn } from './wishes/eatingSaid';
import type { Spoken, Understood } from './message';
import { remembered } from './remembered';
import { missingIn } from './wishes/neverPlanned';
import { tablesUnwanted } from './wishes/tablesUnwanted';
import { fullNow } from './replies/fullNow';
import { stillOpen } from './replies/stillOpen';
import { withoutDinner } from './replies/toldOnce';
import { leftSo, whyUndone } from './replies/undonePart';
import { isOtherThan, newIn, withStillThere } from './wishes/stillThere';

/** What has begun can still be had at another time, or be left sooner or later. */
const isPutOff = (orders: Order[], plan: Plan) => (entry: DayEntry) =>
  orders.some(
    (order) =>
      (order.do === 'put' || order.do === 'drop' || order.do === 'stay') &&
      [...order.what, ...('instead' in order ? (order.instead ?? []) : [])].some(
        (what) =>
          what !== 'all' && foundOn(plan, what, null).some((one) => isSame(one.entry, entry)),
      ),
  );

const isTable = (key: string) => guidePlace({ key, name: '' })?.type === 'restaurant';

const isSamePlan = ({ days }: Plan, other: Plan) =>
  days.every((day, at) => `${keysOn(day)}` === `${keysOn(other.days[at]!)}`);

const isIn =
  (last?: Read) =>
  (order: Order): boolean =>
    !!last &&
    'orders' in last &&
    last.orders.some((one) => JSON.stringify(one) === JSON.stringify(order));

/** Whether the last message has asked for the same kitchen. */
const isLikeIn =
  (last?: Read) =>
  (order: Order): boolean =>
    order.do === 'eat' &&
    isKitchen(order.like) &&
    !!last &&
    'orders' in last &&
    last.orders.some((one) => one.do === 'eat' && one.like === order.like);

/** "A nice lunch, and dinner at eight", and then "at seven, the lunch is great": that is only said again. */
function isTableAgain(orders: Order[], last?: Read): boolean {
  const tables = orders.filter((order) => order.do === 'eat');
  const isOther = !!last && 'orders' in last && orders.length !== last.orders.length;
  return tables.length > 0 && tables.every(isIn(last)) && (isOther || !orders.every(isIn(last)));
}

/** "Something free", "it's pretty pricey, so something cheap" */
function pricesIn({ text, found, language }: Understood): number[] | undefined {
  if (isAbout(text, 'gratis', language)) return [0];
  const isCheap = isAbout(text, 'costly', language) || says(found.said.flat(), 'cheap');
  return isCheap ? [0, 1] : undefined;
}

/** Carries out the orders of a message on what is still to come of the plan that it builds on. */
export function carryOutMessage(message: Understood, orders: Order[]): Carried {
  const { text, found, base, plan, before, last, isInstead, trip } = message;
  const { words, today, newRow, language } = message;
  const open = openPlan(base, message.telling, isPutOff(orders, base));
  // "All of that, but keep the Ramiro" wants the same tables as before.
  const isAgain =
    orders.some(({ do: deed }) => deed === 'keep') || isTableAgain(orders, last?.read);
  // "A pizza on Friday", and then "for lunch": the same one will do.
  const isMoved =
    isInstead && orders.every(isLikeIn(last?.read)) && !says(found.said.flat(), 'other', 'not');
  const others = isInstead ? plan : before;
  const gone = [
    ...tablesUnwanted(orders, found.said, base, isAgain || isMoved ? null : others, dietsIn(text)),
    ...(last?.unwanted ?? []).filter(isTable),
  ];
  const carry = (left: string[], wanted = orders, on = open.plan) =>
    carryOutFor(
      text,
      wanted,
      {
        words,
        today,
        newRow,
        prices: pricesIn(message),
        at: null,
        emptied: last?.isDone && before && !isInstead ? emptiedBy(last.read, before, plan) : null,
        earlier: [...(others ? [others] : []), { days: trip }],
        telling: open.telling,
        sweets: found.said.flat().flatMap(({ sort }) => sort ?? []),
        isDrink: isOnlyDrink(found.said.flat()),
        isLiked: likedIn(orders, found.said.flat(), text, language),
        isFestive: isAbout(text, 'occasion', language),
        plan: {
          ...withCalledFull(on, found, orders),
          unwanted: last?.unwanted,
          ...(left.length && { gone: left }),
        },
      },
      last?.diets,
    );
  const same = sameOne(orders, message);
  const again = same && carry(gone, same);
  const first = again && 'told' in again && !again.undone?.length ? again : carry(gone);
  const isAsIs = 'plan' in first && !!first.plan && isSamePlan(open.whole(first.plan), plan);
  const tried =
    isInstead && isAsIs && isOtherThan(found.said.flat())
      ? carry([...gone, ...newIn(plan, base)], orders, withStillThere(open.plan, plan, orders))
      : first;
  // Half of a correction is no better than what it corrects, unless that has lacked the same.
  const half = (isInstead && 'told' in tried && tried.undone) || [];
  const isNew = ({ order }: Undone) => !isIn(last?.read)(order);
  if (half.some(isNew)) return half.find(isNew)!;
  const left = half.length ? { undone: [] } : {};
  return tried.plan ? { ...tried, ...left, plan: open.whole(tried.plan) } : tried;
}

type Done = Extract<Carried, { told: string[] }>;

/** Tells what has become of the plan, and of all in the message that wasn't done. */
export function tellDone(message: Understood, orders: Order[], done: Done): Spoken {
  const { found, text, plan, words, isInstead } = message;
  const changed = answered(message, done.plan, withoutDinner(done.told, found, orders, words));
  const isChanged = 'changes' in changed.result;
  const left = isChanged ? leftSo(found, orders, plan, done.plan) : [];
  const stays = left.length ? [words.say('left_so', { places: words.list(left) })] : [];
  const undone = (done.undone ?? []).map((one) => whyUndone(one, found, text, words));
  const missing = missingIn(message).map((place) => words.say('was_not_in_plan', { place }));
  const full = isChanged ? fullNow(orders, plan, done.plan, words) : [];
  const reply = [
    changed.reply,
    ...full,
    ...stays,
    ...missing,
    ...undone,
    ...stillOpen(message),
  ].join('\n');
  return remembered(message, { ...changed, reply }, isInstead || isChanged, done.plan);
}
