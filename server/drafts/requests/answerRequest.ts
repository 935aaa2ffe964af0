import type { CityRecord } from '../../planner/guide/places.types';
import { findPlaces } from '../../planner/reading/findPlaces';
import { plainText, withEndingWords } from '../../planner/words/plainText';
import { tripWords, type TripWords } from '../../planner/words/tripWords';
import type { StoredDay } from '../../trips/trips';
import { knownPlace } from '../../trips/hours/stopEntries';
import { asAsked } from './checks/asAsked';
import { placesNamed } from './words/findNamed';
import { clocksSaid } from './words/hourAsked';
import { inTown } from './words/inTown';
import { mealNamed } from './hours/mealTables';
import { sightsMeant } from './words/sightsMeant';
import { isPutOff } from './changes/moveHour';
import { openPlan } from './hours/behind';
import { cityOfDay, isOver, visitsOf, type Outcome, type Plan, type Task } from './plan';
import { asks, languageOfRequest } from './words/changeWords';
import { isHalfPraised, readDays, type DaysMeant } from './words/daysMeant';
import { isOtherLength } from './words/otherLength';
import { withOwnDays } from './words/ownDays';
import { doings, plainClause, readRequests, type Request } from './words/readRequests';
import { isStill } from './words/wholeTrip';
import { answerOne, answerRead, notUnderstood } from './answerOne';
import { isThrift } from './reading/cheapMeals';
import { isSightRemark, withoutHearsay } from './reading/isSightRemark';
import { withoutOtherTown } from './reading/otherTown';
import { readOrders, type OrderRead } from './reading/readOrders';
import { isDone } from '../doing/isDone';
import { answered, refusal, type Answered } from './answered';
import { answerOrders, type Said, type Spoken } from '../orders/apply/answerOrders';
import { nameAround } from '../orders/apply/questions';
import type { Read } from '../orders/order';

/** "Drop it" with the name of the museum that the remark before was about. */
function withRemark(task: Task): Task {
  const { text, plain, remark } = task;
  const isInstead = asks(plain, 'replace', 'change', 'other', 'instead');
  if (!remark || !(isInstead || asks(plain, 'remove', 'move'))) return task;
  const { inPlan } = placesNamed({ ...task, text: remark, plain: plainText(remark) });
  const isTable = inPlan.some(({ stop }) => knownPlace(stop)?.type === 'restaurant');
  const isMeal = mealNamed(plain) !== null || asks(plain, 'food');
  const isOfKind = !!sightsMeant(plain) && !isInstead;
  if (inPlan.length !== 1 || isOfKind || (isMeal && !isTable)) return task;
  if (!isStill(placesNamed(task))) return task;
  // A capital in a sentence would be a name.
  const whole = `${inPlan[0]!.stop.name}, ${text.charAt(0).toLowerCase()}${text.slice(1)}`;
  return { ...task, text: whole, plain: plainText(whole) };
}

/** The only day that has lost something, from 1: what is added next takes its place. */
function dayEmptied(before: Plan, after: Plan): number | null {
  const days = after.days.flatMap((day, at) =>
    visitsOf(day).length < visitsOf(before.days[at]!).length ? [at + 1] : [],
  );
  return days.length === 1 ? days[0]! : null;
}

/** What has left the plan. */
const goneFrom = (before: Plan, after: Plan): string[] => {
  const kept = after.days.flatMap(visitsOf).map(({ stop_key }) => stop_key);
  const keys = before.days.flatMap(visitsOf).flatMap(({ stop_key }) => stop_key ?? []);
  return keys.filter((key) => !kept.includes(key));
};

interface Asked extends Pick<Task, 'plan' | 'telling' | 'words' | 'today' | 'newRow'> {
  message: string;
  /** The trip's own days. The request builds on those of the draft. */
  trip: StoredDay[];
  /** The plan before its last change, if there was one. */
  before?: Plan;
  /** What the last message came to, where nothing else has changed the draft since. */
  last?: Said;
}

/** "Put it back as it was", and not "put lunch back as it was" */
const isUndo = (task: Task) =>
  asks(task.plain, 'undo') &&
  !asks(task.plain, 'food') &&
  !sightsMeant(task.plain) &&
  isStill(placesNamed(task));

/** Whoever writes French reads French, whatever the app speaks. */
const wordsOfMessage = (requests: Request[], own: TripWords) =>
  tripWords(languageOfRequest(requests.map(({ plain }) => plain).join(' '), own.language));

type Carried = { plan: Plan; told: string[] } | { refused: string };

/** One thing after another, or none of them. */
function carriedOut(orders: OrderRead[], asked: Omit<Task, 'text' | 'plain' | 'at'>): Carried {
  let { plan } = asked;
  const told: string[] = [];
  let isChanged = false;
  let same: string | null = null;
  for (const { text, does, days, hasDay, kept, isWide } of orders) {
    const named = hasDay ? null : days;
    const given = { ...asked, text, plain: plainText(text), at: null, does, plan };
    const outcomeOn = (daysBefore: DaysMeant): Outcome => {
      const task: Task = { ...given, daysBefore };
      return asAsked(task, answerRead(task));
    };
    const others = [...plan.days.keys()].filter((day) => !named?.includes(day));
    const wide = named && isWide ? outcomeOn({ named: null, kept: others }) : null;
    const outcome = wide && 'plan' in wide ? wide : outcomeOn({ named, kept });
    if ('refused' in outcome) {
      // What is so already keeps nothing else from being done.
      if (!isDone(outcome.refused, asked.words)) return outcome;
      same = outcome.refused;
      continue;
    }
    isChanged = true;
    told.push(...(outcome.told ?? []));
    plan = { ...outcome.plan, gone: [...(plan.gone ?? []), ...goneFrom(plan, outcome.plan)] };
  }
  return isChanged || same === null ? { plan, told } : { refused: same };
}

/** "Breakfast at nine", and not "add the market, we'd like to have breakfast there" */
const isAboutBreakfast = (plain: string) =>
  asks(plain, 'breakfast') &&
  (clocksSaid(plain).length > 0 ||
    asks(plain, 'remove', 'later', 'earlier', 'cheaper') ||
    !asks(plain, ...doings));

/** "Day 1 day 1 day 1 day 1…": what is said over and over counts once. */
const saidOnce = (message: string) => message.replace(/(\S.{1,60}?)\1{4,}/gsu, '$1');

/** Languages in which a message is read into orders first, and as it was said only where those leave a doubt. */
const inOrders = ['en'];

/** Says that something can't be, or is so already, of what nobody has asked for. */
const isGuess = (refused: string, { plan, words }: Asked) =>
  refused === notUnderstood(plan, words) ||
  (['unknown_stop', 'all_planned', 'nothing_changed'] as const).some((key) =>
    refused.endsWith(words.say(key, {})),
  );

const says = ({ said }: Read, ...types: string[]) =>
  said.flat().some(({ is }) => types.includes(is));

/** Why nothing was done, with the name or the word that nobody understood. */
function whyStrange(refused: string, word: string, read: Read, asked: Asked): string {
  const { message, words } = asked;
  const name = nameAround(message, word);
  const isUnknown = refused === words.say('unknown_stop', {});
  // "Anna" may come along, and "the Mucha Museum" is a place.
  if (name && (isUnknown || name.includes(' '))) return words.say('unknown_name', { name });
  // "Ramen on Monday" names no place.
  const isPlace = refused.endsWith(words.say('unknown_stop', {})) && !says(read, 'meal', 'dish');
  return isGuess(refused, asked) && !isPlace ? words.say('unknown_word', { word }) : refused;
}

/** Why nothing was done, in words that fit what was understood. */
function whyNothing(refused: string, read: Read, asked: Asked): string {
  const { plan, words } = asked;
  if ('ask' in read && read.ask.about === 'word')
    return whyStrange(refused, read.ask.said, read, asked);
  // "Don't move dinner" is done by doing nothing.
  if (!isGuess(refused, asked) || says(read, 'no', 'not', 'keep')) return refused;
  // Who only asks, tells or praises needs no list of what they could write.
  return 'ask' in read ? notUnderstood(plan, words) : words.say('nothing_asked', {});
}

/** "Seafood on Monday, at eight", of which only the hour was done */
const isDishLeft = ({ result }: Answered, read: Read): boolean =>
  says(read, 'dish') &&
  'changes' in result &&
  !result.dayChanges.some(({ added }) => added?.length);

/** Whether something new has come into the plan in place of a name that nobody knows: "add the Zorblat Museum". */
function isReplaced({ result }: Answered, word: string, { message, plan }: Asked): boolean {
  const isNew = 'changes' in result && result.dayChanges.some(({ added }) => added?.length);
  const isUnknown = (city: CityRecord | null) =>
    !city || findPlaces(message, city).rest.includes(plainText(word));
  return isNew && !!nameAround(message, word) && plan.days.map(cityOfDay).every(isUnknown);
}

/** Does all that a message asks for, or nothing: what is left undone would go unseen. */
export function answerRequest(asked: Asked): Answered & Partial<Spoken> {
  const spoken = answerOrders(asked, inOrders);
  if (!spoken) return answerAsSaid(asked);
  const { read } = spoken.said;
  const isOpen = 'ask' in read && (read.ask.about === 'word' || read.ask.about === 'what');
  if (!isOpen && !spoken.isUnsure && !('orders' in read && !read.orders.length)) return spoken;
  const answer = answerAsSaid(asked);
  const { result } = answer;
  const words = wordsOfMessage(readRequests(asked.message), asked.words);
  const word = 'ask' in read && read.ask.about === 'word' ? read.ask.said : null;
  const isOther = word !== null && isReplaced(answer, word, asked);
  const isHalf = isDishLeft(answer, read);
  if ('refused' in result || isOther || isHalf) {
    const guess = isHalf ? notUnderstood(asked.plan, words) : words.say('unknown_stop', {});
    // What was understood and can't be done has its own reason.
    const own = 'orders' in read && read.orders.length ? spoken.reply : '';
    const refused = own || ('refused' in result ? result.refused : guess);
    // "Thanks" leaves what was said before as it is.
    return {
      ...refusal(whyNothing(refused, read, { ...asked, words })),
      said: 'ask' in read || read.orders.length ? spoken.said : asked.last,
    };
  }
  // Who only asks, tells or praises wants nothing changed.
  return isOpen || spoken.isUnsure ? answer : refusal(words.say('nothing_asked', {}));
}

function answerAsSaid(asked: Asked): Answered {
  const answer = answerMessage(asked);
  const { plan, message } = asked;
  if (!('changes' in answer.result) || !isSightRemark(message, asked)) return answer;
  return refusal(notUnderstood(plan, wordsOfMessage(readRequests(message), asked.words)));
}

function answerMessage({
  message: sent,
  trip,
  plan,
  before: undone,
  words: own,
  ...more
}: Asked): Answered {
  const message = withoutOtherTown(withoutHearsay(saidOnce(withEndingWords(sent))), plan);
  const requests = readRequests(message);
  const words = wordsOfMessage(requests, own);
  if (!requests.length) return refusal(notUnderstood(plan, words));
  if (plan.days.every((day) => isOver(day, more.telling)))
    return refusal(words.say('trip_over', {}));
  const text = requests.map((one) => one.text).join(' ');
  // "No lunch on Monday, we have a late breakfast" is about lunch.
  const skipsLunch = requests.some(({ plain }) => asks(plain, 'lunch') && asks(plain, 'remove'));
  if (!skipsLunch && requests.some(({ plain }) => isAboutBreakfast(plain)))
    return refusal(words.say('no_breakfast', {}));
  if (isUndo({ ...requests[0]!, ...more, text, plain: plainText(text), words, plan }))
    return undone
      ? answered(trip, plan, undone, [], words, more.telling.words)
      : refusal(words.say('nothing_undone', {}));
  let putOff: ReturnType<typeof isPutOff>[] | undefined;
  const open = openPlan(plan, more.telling, (entry) => {
    // Only while something is going on, it matters what is put off.
    putOff ??= requests.map((one) => isPutOff(withRemark({ ...one, ...more, words, plan })));
    return putOff.some((isMeant) => isMeant(entry));
  });
  let now = open.plan;
  const asked = { ...more, telling: open.telling, words, plan: now };
  const whole = { ...asked, text, plain: plainClause(text), at: null };
  if (isOtherLength(whole)) return refusal(words.say('length_fixed', {}));
  if (isHalfPraised(whole)) return refusal(words.say('which_day', {}));
  const orders = readOrders(message, asked);
  if (orders) {
    const done = carriedOut(orders, { ...asked, written: text });
    return 'refused' in done
      ? refusal(done.refused)
      : answered(trip, plan, open.whole(done.plan), done.told, words, more.telling.words);
  }
  const each = requests.flatMap((one) => withOwnDays({ ...one, ...asked }));
  const kept = each.flatMap((one) => {
    const read = readDays({ ...one, ...asked });
    return 'kept' in read ? read.kept : [];
  });
  const isAboutCost = isThrift(plainText(text));
  let sameDays: number[] | null = null;
  let emptied: number | null = null;
  const told: string[] = [];
  for (const request of each) {
    const task = withRemark({
      ...request,
      ...more,
      isAboutCost,
      telling: open.telling,
      words,
      plan: now,
    });
    const own = readDays(task);
    const days = 'refused' in own ? null : own.named;
    // "…and add a garden" fills the room that has just been made.
    const hasRoom =
      !!request.goesOn &&
      emptied !== null &&
      days === null &&
      asks(task.plain, 'add', 'other', 'instead', 'move') &&
      !asks(task.plain, 'more');
    const said = request.remark ? readDays({ ...task, plain: plainText(request.remark) }) : null;
    const before = request.goesOn ? sameDays : said && 'named' in said ? said.named : null;
    // "Remove the flamenco, and dinner at 9 that day"
    const isThatDay = !!request.goesOn && emptied !== null && mealNamed(task.plain) !== null;
    const named = hasRoom || (isThatDay && !before) ? [emptied! - 1] : before;
    const whole = inTown({ ...task, hasRoom, daysBefore: { named, kept } });
    const outcome = asAsked(whole, answerOne(whole));
    if ('refused' in outcome) {
      const { text: part } = request;
      const why = outcome.refused;
      return refusal(each.length > 1 ? words.say('part_undone', { part, why }) : why);
    }
    emptied = asks(task.plain, 'remove') ? dayEmptied(now, outcome.plan) : null;
    sameDays = days ?? (request.goesOn ? sameDays : null);
    told.push(...(outcome.told ?? []));
    now = { ...outcome.plan, gone: [...(now.gone ?? []), ...goneFrom(now, outcome.plan)] };
  }

  return answered(trip, plan, open.whole(now), told, words, more.telling.words);
}
