/*
 * Turns what was read in one part of a request into orders: short English sentences, some with a
 * function in `does` that carries out the change. `ordersIn` hands the same `Read` to one rule
 * after another, and the first that returns an order wins, so the sequence of the rules matters. A
 * rule answers null as soon as the part says something it has no use for, which leaves the part to
 * the rules after it. No state is kept between calls. Hours are minutes from midnight; days count
 * from 0 in `Read` but from 1 in the sentences.
 */
import { clockOf } from '../../../planner/guide/openHours';
import type { Meal } from '../../../planner/days/dayTask.types';
import type { FoundPlace } from '../../../planner/reading/ownPlan/ownPlan.types';
import { inThisOrder, atFirst, besideMeal, instead, isSoAlready } from '../changes/askedStops';
import type { ClockSaid } from '../words/hourAsked';
import type { Change } from '../plan';
import type { Said } from './orderWords';
import {
  onlySight,
  doneBy,
  freeBetween,
  freeFor,
  onlyMeal,
  oneMore,
  oneSight,
  withRoom,
} from '../../doing/askedDays';
import { newThen } from '../../doing/newThen';
import { eatenBy } from '../../doing/eatenBy';

/** What a part of a request says, in whatever language and order. */
export interface Read {
  /**
   * Rules test this set as a whole: one word that a rule doesn't expect is enough for it to step
   * aside.
   */
  said: Set<Said>;
  /** In their order; `at` is the day of those that stand in the plan, from 0. */
  places: { found: FoundPlace; at: number | null }[];
  /** The place that shall make room for the other one. */
  old: FoundPlace | null;
  /**
   * In the order in which they were said; `free` takes the first of two as the start and the
   * second as the end.
   */
  clocks: ClockSaid[];
  /** Minutes that are counted: "two hours". */
  span: number | null;
  /** Days that are counted: "a week". */
  shift: number | null;
  /** Kinds of sights, in English. */
  kinds: string[];
  /**
   * The days that the part names, from 0, or null where it names none. Several rules treat null
   * differently from a named day, so an empty list would not do the same.
   */
  days: number[] | null;
  /** One part takes something away, and another asks for something else: "no church, but a garden". */
  isMixed: boolean;
  /** It is said in several parts. */
  isJoined?: boolean;
  /** What stands between two places: "the castle before the tower". */
  turn?: 'before' | 'after' | null;
  /** "By eight at the latest" */
  isLatest?: boolean;
  /** "A coffee break" */
  hasCoffee?: boolean;
  /** The order before sets the hour of a meal. */
  mealBefore?: Meal;
  /** An hour that the traveller only tells of: "we land at two". */
  told: ClockSaid | null;
  /** A meal that the traveller only tells of: "we eat at friends' in the evening". */
  toldMeal?: Meal | null;
}

/** A part of a request in the words that every change understands. */
export interface Order {
  /**
   * Built from fixed English phrases whatever language the traveller used; days in it are one
   * higher than in `Read`.
   */
  text: string;
  /** What it does, where no words would tell. */
  does?: Change;
  /** It names its day itself. */
  hasDay?: boolean;
}

/**
 * 12:00 and 18:00 as minutes from midnight.
 */
const [NOON, EVENING] = [720, 1080];
const parts = ['forenoon', 'afternoon', 'evening'] as const;
const inEnglish = { forenoon: 'morning', afternoon: 'afternoon', evening: 'evening' };
/** What hardly changes a request: "could you put dinner…", "all dinners". */
const small = ['move', 'add', 'stay', 'everything', 'eachDay', 'sameDay', 'first'] as const;

/**
 * The meals a part is about, lunch before dinner. A named meal wins; "eat" with "evening" and
 * exactly one hour means dinner; a bare hour takes over the meal of the order before. An empty
 * list means that no meal can be told, which callers have to handle.
 */
const mealsOf = ({ said, clocks, mealBefore }: Read): Meal[] => {
  const named = (['lunch', 'dinner'] as const).filter((meal) => said.has(meal));
  // "Eat at nine in the evening"
  const isEvening =
    (said.has('food') || !!mealBefore) && said.has('evening') && clocks.length === 1;
  // "Dinner at eight on Monday, at nine on Tuesday"
  if (mealBefore && !said.size && clocks.length === 1) return [mealBefore];
  return named.length || !isEvening ? named : ['dinner'];
};
/**
 * Keeps the order of `parts`, not that of the request. Callers take the first two items: a second
 * one means that several parts of the day were said, which most of them can't put into one order.
 */
const partOf = ({ said }: Read) => parts.filter((part) => said.has(part));

/** Whether a part says nothing beyond these words. */
const saysOnly = ({ said }: Read, ...words: Said[]) =>
  [...said].every((word) => (small as readonly Said[]).includes(word) || words.includes(word));

/**
 * True where no place, kind of sight or coffee break is mentioned, so that a rule about hours or
 * meals doesn't swallow a request about a sight.
 */
const isAboutDays = ({ places, kinds, hasCoffee }: Read) =>
  !places.length && !kinds.length && !hasCoffee;

/**
 * Puts a clock time into the half of the day in which the meal is eaten. Dinner at 480 (eight)
 * becomes 1200, lunch at 60 (one) becomes 780, but lunch at 690 (half past eleven) stays. Noon
 * itself gives 0 after the remainder and comes back as 720.
 */
function mealHour(meal: Meal, { at }: ClockSaid): number {
  if (at > NOON) return at;
  const hour = at % NOON;
  return meal === 'lunch' && hour >= 660 ? hour : hour + NOON;
}

/** Nobody begins a day before six, or ends it before noon. */
const beginsAt = ({ at, said }: ClockSaid) => (said !== 'exactly' && at < 360 ? at + NOON : at);
/**
 * The limit is later than for a beginning: ten o'clock (600) may well begin a day, but as its end
 * it becomes 1320. An hour said exactly is left alone.
 */
const endsAt = ({ at, said }: ClockSaid) => (said !== 'exactly' && at < 660 ? at + NOON : at);

/**
 * Null means "not mine", and the next rule is asked.
 */
type Rule = (read: Read) => Order[] | null;

/**
 * Sets the hour of one meal or shifts it. A clock outweighs "later" and "earlier"; with neither a
 * clock nor one of these the rule passes.
 */
const mealAt: Rule = (read) => {
  const { clocks, span } = read;
  const meals = mealsOf(read);
  const [clock, other] = clocks;
  const isRead = saysOnly(
    read,
    ...meals,
    ...parts,
    ...(['later', 'earlier', 'from', 'begin', 'food'] as const),
    ...(span ? (['only'] as const) : []),
  );
  // A second clock is refused, since one meal can't have two hours.
  if (!isRead || !isAboutDays(read) || meals.length !== 1 || other) return null;
  // "Start late, lunch at one" are two.
  if (read.isJoined && read.said.has('begin')) return null;
  const [meal] = meals;
  if (clock) {
    const hour = mealHour(meal!, clock);
    const text = `${meal} at ${clockOf(hour)}`;
    // "By eight" gives a latest hour, not a fixed one, so `eatenBy` gets the hour while the text
    // stays the same as for a fixed one.
    return [read.isLatest ? { text, does: eatenBy(meal!, hour) } : { text }];
  }
  // Without a counted span the meal moves by 60 minutes.
  const by = read.said.has('earlier') ? 'earlier' : read.said.has('later') ? 'later' : null;
  return by && [{ text: `${meal} ${span ?? 60} minutes ${by}` }];
};

/**
 * Takes meals out, with one order for each.
 */
const noMeal: Rule = (read) => {
  const own = mealsOf(read);
  // "No restaurant on Monday evening"
  const meant = read.said.has('evening') ? 'dinner' : read.toldMeal;
  // A restaurant without a named meal is taken as dinner if the evening is mentioned, else as the
  // meal that the traveller told of. Without the word for food nothing is inferred, and the empty
  // list ends the rule below.
  const meals = !own.length && meant && read.said.has('food') ? [meant] : own;
  const { said, clocks, span } = read;
  const isRead = saysOnly(read, ...meals, ...parts, 'remove', 'free', 'food', 'one');
  if (!isRead || !isAboutDays(read) || !meals.length || clocks.length || span) return null;
  return said.has('remove') || said.has('free')
    ? meals.map((meal) => ({ text: `no ${meal}` }))
    : null;
};

/**
 * Asks for cheaper restaurants, for one meal where it can be told and for both otherwise.
 */
const cheaper: Rule = (read) => {
  const { said, clocks } = read;
  const isRead = saysOnly(
    read,
    ...([
      'cheaper',
      'lunch',
      'dinner',
      'food',
      'sights',
      'one',
      'more',
      'insteadOf',
      'remove',
      'replace',
      'swap',
    ] as const),
    ...parts,
  );
  if (!said.has('cheaper') || !isRead || !isAboutDays(read) || clocks.length) return null;
  const [part, other] = partOf(read);
  // The evening stands for dinner and the afternoon for lunch; the forenoon has no meal here.
  const ofPart = part === 'evening' ? 'dinner' : part === 'afternoon' ? 'lunch' : null;
  const meals = mealsOf(read);
  // A named meal that contradicts the part of the day, such as lunch in the evening, is refused
  // rather than half understood.
  if (other || (meals.length === 1 && ofPart && ofPart !== meals[0])) return null;
  // With both meals named, `both` is set and the sentence names neither, so it covers the two.
  const [meal, both] = meals.length ? meals : ofPart ? [ofPart] : [];
  if (!meal && !said.has('food')) return null;
  return [{ text: `cheaper restaurants${meal && !both ? ` for ${meal}` : ''}` }];
};

/**
 * Less walking is tested first and wins over "calmer" when both are said. A calmer beginning
 * becomes a late start, and a single part of the day limits the order to that part.
 */
const calmer: Rule = (read) => {
  const { said, clocks, span } = read;
  const isRead = saysOnly(
    read,
    ...(['calmer', 'lessWalking', 'sights', 'fewer', 'remove', 'one', 'free', 'begin'] as const),
    // "Just lighten Tuesday"
    ...(read.days ? (['only'] as const) : []),
    ...parts,
  );
  if (!isRead || !isAboutDays(read) || clocks.length || span) return null;
  if (said.has('lessWalking')) return [{ text: 'less walking' }];
  if (!said.has('calmer')) return null;
  if (said.has('begin')) return [{ text: 'start late' }];
  const [part, other] = partOf(read);
  if (other) return null;
  return [{ text: part ? `a calmer ${inEnglish[part]}` : 'a calmer day' }];
};

/**
 * Keeps time free in one of four ways: between two hours, for a counted span, for a part of the
 * day, or for a whole day. The checks run in that order, so hours win over a part that is said
 * with them.
 */
const free: Rule = (read) => {
  const { said, clocks, span } = read;
  const timed = span ? (['only'] as const) : [];
  const isRead = saysOnly(read, 'free', 'remove', 'one', 'before', ...timed, ...parts);
  // "All of Thursday free", "cancel everything on Thursday"
  const isWhole = said.has('everything') && !!read.days && (said.has('free') || said.has('remove'));
  if (!(said.has('free') || isWhole) || !isRead || !isAboutDays(read)) return null;
  const [part, other] = partOf(read);
  // "Before" is let through the word check only to be refused here; such a part is about the
  // beginning of the day, which `begins` handles.
  if (other || said.has('before')) return null;
  if (clocks.length === 2) {
    const [from, to] = clocks.map(beginsAt) as [number, number];
    const text = `keep ${clockOf(from)} to ${clockOf(to)} free`;
    // "From two to four" is 120 and 240, read as 840 and 960. If the second hour isn't later than
    // the first, there is no stretch to keep free.
    return from < to ? [{ text, does: freeBetween(from, to) }] : null;
  }
  if (clocks.length) return null;
  if (span) {
    const text = `keep ${span} minutes free in the ${inEnglish[part ?? 'afternoon']}`;
    // A span without a part of the day goes to the afternoon, both in the sentence and in the
    // function.
    return [{ text, does: freeFor(span, part ?? 'afternoon') }];
  }
  if (part) return [{ text: `keep the ${inEnglish[part]} free` }];
  return isWhole ? [{ text: 'a free day' }] : null;
};

/** "Nothing before four", "start at ten", "an hour later" */
const begins: Rule = (read) => {
  // "Nothing before four" gives 240, which `beginsAt` turns into 960. "Start at ten" stays at 600
  // and yields the same kind of sentence, because both set the earliest hour.
  const { said, clocks, span, told } = read;
  const isRead = saysOnly(
    read,
    ...([
      'begin',
      'before',
      'from',
      'free',
      'remove',
      'not',
      'later',
      'earlier',
      'sights',
    ] as const),
    ...parts,
  );
  if (!isRead || !isAboutDays(read) || clocks.length > 1) return null;
  // "Before" alone says too little; it needs a word that forbids, frees or begins.
  const isBefore =
    said.has('before') && ['free', 'remove', 'not', 'begin'].some((one) => said.has(one as Said));
  // "Nothing from eight on" ends the day.
  const isSince =
    said.has('from') && !(['free', 'remove', 'not'] as const).some((one) => said.has(one));
  const isFrom = (said.has('begin') || isSince) && !said.has('before');
  // With "before", an hour that the traveller only told of can serve as the limit, as when a
  // landing is mentioned and nothing is wanted before it. An hour asked for directly goes first.
  const clock = clocks[0] ?? (said.has('before') ? told : null);
  if (clock && (isBefore || isFrom) && !(said.has('not') && isFrom && !said.has('from')))
    return [{ text: `nothing before ${clockOf(beginsAt(clock))}` }];
  // From here on no usable hour is left, so only a later start can still be meant; "earlier" falls
  // through to null.
  if (!said.has('begin') || clock || said.has('not') || said.has('remove')) return null;
  if (said.has('later')) return [{ text: span ? `start ${span} minutes later` : 'start late' }];
  return null;
};

/** "Done by three", "nothing after nine" */
const ends: Rule = (read) => {
  // Sets the latest hour of the day. "Done by three" is 180, read as 900; "nothing after nine" is
  // 540, read as 1260.
  const { said, clocks } = read;
  const isUntil = said.has('end') && saysOnly(read, 'end', 'before', 'only', 'sunset', ...parts);
  const isRead =
    isUntil || saysOnly(read, 'end', 'after', 'from', 'free', 'remove', 'not', 'sights', ...parts);
  if (!isRead || !isAboutDays(read) || clocks.length > 1) return null;
  const isAfter =
    (said.has('after') || said.has('from')) &&
    (said.has('free') || said.has('remove') || said.has('not'));
  if (!said.has('end') && !isAfter) return null;
  // "Done in the morning" names no clock and ends at noon. Any other end without a clock, at
  // sunset for example, stays null and is refused, since no hour is known for it here.
  const at = clocks[0] ? endsAt(clocks[0]) : said.has('forenoon') && said.has('end') ? NOON : null;
  if (at === null) return null;
  const text = `nothing after ${clockOf(at)}`;
  // Who is done by four has dinner all the same.
  return [said.has('end') && at < EVENING ? { text, does: doneBy(at) } : { text }];
};

/**
 * "Only" keeps one thing and removes the rest of the day: a named sight, one meal, or one sight of
 * no particular name. The sentence is the same in all three cases, so `does` alone tells them
 * apart.
 */
const fewest: Rule = (read) => {
  const { said, clocks, places, days } = read;
  const [one, more] = places;
  // "Only the palace on Friday"
  if (one && !more && days?.length === 1 && days[0] === one.at && saysOnly(read, 'only', 'sights'))
    return said.has('only') && !clocks.length && !read.span && !read.kinds.length
      ? [{ text: 'remove everything else', does: onlySight(one.found) }]
      : null;
  if (!said.has('only') || !isAboutDays(read) || clocks.length || read.span) return null;
  const [meal, other] = mealsOf(read);
  const text = 'remove everything else';
  if (meal && !other && saysOnly(read, 'only', meal, 'food', 'end'))
    return [{ text, does: onlyMeal(meal) }];
  const isOne = said.has('one') && (said.has('sights') || said.has('only'));
  return isOne && saysOnly(read, 'only', 'one', 'sights') ? [{ text, does: oneSight }] : null;
};

/**
 * Asks for another restaurant on a named day. A meal must follow from its name or from the part of
 * the day; if neither tells, the rule passes.
 */
const otherTable: Rule = (read) => {
  const { said, clocks, span } = read;
  const isOther = said.has('other') || said.has('swap') || said.has('move');
  const isRead = saysOnly(read, 'other', 'swap', 'food', 'lunch', 'dinner', 'one', ...parts);
  if (!isOther || !said.has('food') || !isRead || !isAboutDays(read) || !read.days) return null;
  const [part, more] = partOf(read);
  const [meal, both] = mealsOf(read);
  if (both || more || clocks.length || span) return null;
  const asked = meal ?? (part === 'evening' ? 'dinner' : part === 'afternoon' ? 'lunch' : null);
  return asked && [{ text: `another restaurant for ${asked}` }];
};

/**
 * One more sight of any kind. A counted number of days is refused, because "one more day" belongs
 * to `longerTrip`.
 */
const more: Rule = (read) => {
  const { said } = read;
  const isMore = said.has('more') || (said.has('add') && said.has('one') && said.has('sights'));
  const isOne = isMore && saysOnly(read, 'more', 'one', 'sights');
  const isAny = isOne && isAboutDays(read) && read.shift === null && !read.clocks.length;
  return isAny && !read.span ? [{ text: 'add one more', does: oneMore }] : null;
};

/**
 * Drops kinds of sights, one order for each kind. Parts that also ask for something else are left
 * alone, as "no" would then hit the wanted kind too.
 */
const noKind: Rule = (read) => {
  const isRead = saysOnly(read, 'remove', 'free', ...parts);
  const isGone = read.said.has('remove') || read.said.has('free');
  if (!isGone || !isRead || !read.kinds.length || read.places.length) return null;
  // "First" passes `saysOnly` as a small word, so a rule that can't do with it must refuse it by
  // itself, as here.
  if (read.isMixed || read.said.has('first')) return null;
  const [part, other] = partOf(read);
  if (other || read.clocks.length || read.span) return null;
  const when = part ? ` in the ${inEnglish[part]}` : '';
  return read.kinds.map((kind) => ({ text: `no ${kind}${when}` }));
};

/** "On Tuesday the church instead of a museum" */
const kindReplaced: Rule = ({ said, places, kinds, days, clocks, span }) => {
  // Needs one place that isn't in the plan yet, one kind and one day.
  const [one, other] = places;
  const [day, more] = days ?? [];
  const isOther = (['insteadOf', 'remove', 'replace', 'swap'] as const).some((word) =>
    said.has(word),
  );
  if (!one || other || one.at !== null || kinds.length !== 1 || !isOther) return null;
  if (day === undefined || more !== undefined || clocks.length || span) return null;
  // A plain list instead of `saysOnly`: small words such as "stay" or "everything" would change
  // the meaning here and must not slip through.
  const isRead = [...said].every((word) =>
    ['insteadOf', 'remove', 'replace', 'swap', 'add', 'move'].includes(word),
  );
  if (!isRead) return null;
  // The kind goes first and the place is added after it. The first order leaves its day open,
  // while the second names it: day 1 is written as "day 2".
  return [
    { text: `no ${kinds[0]}` },
    { text: `add ${one.found.place.name} to day ${day + 1}`, hasDay: true },
  ];
};

/** "The castle before the tower" */
const inTurn: Rule = (read) => {
  // Works only for two places that already stand on the same day; across days, their order can't
  // change without moving one.
  const { said, places, turn, clocks, kinds } = read;
  const [one, other, third] = places;
  const isOther = !!third || clocks.length + kinds.length > 0 || !!read.span || !!read.old;
  if (!turn || !one || !other || isOther || one.at === null || one.at !== other.at) return null;
  if (!saysOnly(read, turn, 'first') || !said.has(turn)) return null;
  const text = `${one.found.place.name} ${turn} ${other.found.place.name}`;
  // The list runs from earlier to later, so "the castle after the tower" is passed as tower,
  // castle.
  const does = inThisOrder(turn === 'before' ? [one.found, other.found] : [other.found, one.found]);
  return [{ text: `${text} on day ${one.at + 1}`, does, hasDay: true }];
};

/**
 * Swaps two named places, or two whole days if no place or kind is mentioned.
 */
const swap: Rule = (read) => {
  const { said, days, places } = read;
  if (!said.has('swap') || !saysOnly(read, 'swap', 'sights') || read.clocks.length) return null;
  const [one, other, third] = places;
  if (one && other && !third && !read.old)
    return [{ text: `swap ${one.found.place.name} and ${other.found.place.name}`, hasDay: true }];
  return !places.length && !read.kinds.length && days?.length === 2
    ? [{ text: `swap day ${days[0]! + 1} and day ${days[1]! + 1}`, hasDay: true }]
    : null;
};

/** "Wednesday's plans on Thursday" doesn't say what becomes of Thursday's. */
const dayMoved: Rule = (read) => {
  // The answer is one order with an empty text and a function that returns null, not null itself.
  // That ends the search in `ordersIn`, so no later rule can read the two days as something else.
  const { said, days, clocks, shift, span } = read;
  const isOther = clocks.length > 0 || shift !== null || span || !isAboutDays(read);
  if (!said.has('move') || days?.length !== 2 || isOther) return null;
  return saysOnly(read, 'move', 'trip', 'sights') ? [{ text: '', does: () => null }] : null;
};

/**
 * Shifts the whole trip. "Move" without a direction counts as later: a shift of 7 gives "move the
 * trip 7 days later". A named day rules this out.
 */
const moved: Rule = (read) => {
  const { said, shift, days } = read;
  const isTrip = said.has('trip') || said.has('everything');
  if (!isTrip || shift === null || days || !isAboutDays(read) || read.clocks.length) return null;
  if (!saysOnly(read, 'trip', 'later', 'earlier', 'begin', 'one')) return null;
  const by = said.has('earlier') ? 'earlier' : 'later';
  const isAsked = said.has('later') || said.has('earlier') || said.has('move');
  return isAsked ? [{ text: `move the trip ${shift} days ${by}`, hasDay: true }] : null;
};

const longerTrip: Rule = (read) => {
  const { said, shift, places, kinds, clocks } = read;
  const isMore = said.has('add') || said.has('more') || said.has('longer');
  const isOther = places.length + kinds.length + clocks.length > 0;
  return shift !== null &&
    isMore &&
    !isOther &&
    saysOnly(read, 'more', 'longer', 'one', 'trip', 'end', 'later')
    ? [{ text: 'stay one more day', hasDay: true }]
    : null;
};

/**
 * Removes each named place. Small words that reverse or widen the meaning are refused one by one,
 * since `saysOnly` lets them pass.
 */
const placesGone: Rule = (read) => {
  const { said, places } = read;
  if (!said.has('remove') || !saysOnly(read, 'remove', 'sights', 'one') || read.clocks.length)
    return null;
  if (!places.length || read.kinds.length || read.old || read.isMixed) return null;
  if (said.has('first')) return null;
  // "Keep the tower, but drop the castle", "everything but the castle"
  if (said.has('stay') || said.has('everything')) return null;
  // "The tower not on Monday, on Tuesday"
  if (read.days && read.days.length > places.length) return null;
  // A place that stands on another day than the named one stops the whole rule, so that it isn't
  // removed from a day nobody spoke of. Places outside the plan don't count against it.
  const isThere = places.every(({ at }) => at === null || !read.days || read.days.includes(at));
  if (!isThere || said.has('add')) return null;
  return places.map(({ found }) => ({ text: `remove ${found.place.name}`, hasDay: true }));
};

/**
 * Puts one place where another was. `old` must be the very object held by one of the two places,
 * because it is compared by identity and its day is read from that entry.
 */
const replaced: Rule = (read) => {
  const { old, places } = read;
  const next = places.find(({ found }) => found !== old)?.found;
  const isNot = read.said.has('not') && saysOnly(read, 'not');
  const isRead = isNot || saysOnly(read, 'replace', 'insteadOf', 'swap', 'remove');
  if (!old || !next || places.length !== 2 || !isRead || read.kinds.length) return null;
  const at = places.find(({ found }) => found === old)!.at;
  if (read.days && !(read.days.length === 1 && read.days[0] === at)) return null;
  // True if the old place stands in the plan and the new one doesn't. Only then is `instead`
  // attached; otherwise the order has its sentence alone.
  const isNew = places.every(({ found, at: day }) => (found === old) === (day !== null));
  const text = `replace ${old.place.name} with ${next.place.name}`;
  return [{ text, hasDay: true, ...(isNew && { does: instead(old, next) }) }];
};

/** "The Colosseum on Monday morning", "add the gardens" */
const placed: Rule = (read) => {
  // Adds or moves a single place, and sets its hour or part of the day. It stands last because it
  // accepts the widest choice of words.
  const { said, places, clocks, kinds } = read;
  const [one, other] = places;
  // Two days are fine if the place stands on one of them: at day 0 with days 0 and 1 named, day 1
  // is the goal.
  const isFrom = read.days?.length === 2 && one?.at != null && read.days.includes(one.at);
  // "Monday's cathedral on Tuesday"
  const days = isFrom ? read.days!.filter((day) => day !== one.at) : read.days;
  // "The palace: change it to Tuesday"
  const isChanged = said.has('swap') || said.has('replace');
  if (
    isChanged &&
    !partOf(read).length &&
    (!days || !one || one.at === null || days.includes(one.at))
  )
    return null;
  const isRead = saysOnly(
    read,
    ...([
      'swap',
      'replace',
      'sunset',
      'late',
      'later',
      'earlier',
      'remove',
      'free',
      'sights',
      'one',
      'more',
      'after',
      'from',
      'dinner',
      'lunch',
      'food',
      'before',
    ] as const),
    ...parts,
  );
  if (!one || other || !isRead || kinds.length || clocks.length > 1 || read.span) return null;
  // "A day later" is another day.
  if ((days && days.length > 1) || read.shift !== null) return null;
  const { name } = one.found.place;
  const isVisit = one.found.type === 'sight' || one.found.type === 'area';
  // The named day goes first, then the day on which the place stands; null is left only for a new
  // place without a day.
  const day = days?.[0] ?? one.at;
  const [part, more] = said.has('sunset') ? (['evening'] as const) : partOf(read);
  const named = (['lunch', 'dinner'] as const).filter((each) => said.has(each));
  // "After eating"
  const [meal, both] = !named.length && said.has('food') ? (['lunch'] as const) : named;
  const side = said.has('after') ? 'after' : said.has('before') ? 'before' : null;
  // A meal and "before" or "after" make sense only together. One without the other is refused, as
  // are two meals, two parts of the day or both directions.
  if (more || both || !!meal !== !!side || (said.has('after') && said.has('before'))) return null;
  if (meal && side && one.at === null && isVisit && !clocks.length && !part) {
    const text = `add ${name} ${side} ${meal}`;
    return [{ text, does: newThen(one.found, { side, meal }) }];
  }
  if (meal && side) {
    const isThere = one.at !== null && (!days || days[0] === one.at) && !clocks.length && !part;
    // This is built before the check is used, so for a place outside the plan it holds a wrong
    // day, but `isThere` is then false and the text is dropped.
    const text = `${name} ${side} ${meal} on day ${one.at! + 1}`;
    return isThere ? [{ text, does: besideMeal(one.found, side, meal), hasDay: true }] : null;
  }
  const on = day === null ? '' : ` to day ${day + 1}`;
  // "…and take something out, so that it fits"
  const makesRoom = said.has('remove') || said.has('free');
  // Making room needs a new place, the word "add" and a known day; the `day!` further down relies
  // on this.
  if (makesRoom && (one.at !== null || !said.has('add') || day === null)) return null;
  const isNew = one.at === null;
  const isOnly = !part && !clocks.length && !said.has('first');
  // "Where is the Colosseum?"
  if (isOnly && !isNew && !days && !said.has('later') && !said.has('earlier')) return null;
  const isThen = isNew && !!part && !clocks.length && !makesRoom && isVisit;
  if (isThen && !said.has('sunset') && !said.has('remove'))
    return [{ text: `add ${name} in the ${inEnglish[part]}`, does: newThen(one.found, part) }];
  if (isNew && !days && !said.has('add')) return null;
  const first: Order = makesRoom
    ? { text: `add ${name}${on}, remove another`, does: withRoom(one.found, day!), hasDay: true }
    : { text: `${isNew ? 'add' : 'move'} ${name}${on}`, hasDay: true };
  // A place already on the right day needs no move, only the order for its hour or part, if there
  // is one.
  const there = isNew || one.at !== day ? [first] : [];
  const clock = clocks[0];
  // A clock wins over a part of the day, and that over a mere "later" or "earlier". For a place on
  // day 2 asked for on day 0 in the morning, the result is a move to day 1 and then a move to the
  // morning on day 1.
  const then = clock
    ? `${name} at ${clockOf(beginsAt(clock))}`
    : part
      ? `move ${name} to the ${inEnglish[part]}${said.has('sunset') ? ', at sunset' : ''}`
      : !isNew && !days && (said.has('later') || said.has('earlier'))
        ? `${name} ${said.has('later') ? 'later' : 'earlier'}`
        : null;
  if (said.has('first') && !part && !clock)
    return day !== null && one.at === day
      ? [{ text: `${name} first on day ${day + 1}`, does: atFirst(one.found), hasDay: true }]
      : null;
  // Without a day the second sentence couldn't be written; this check is what makes `day!` below
  // hold.
  if (isNew && day === null && then) return null;
  const when = then ? [{ text: `${then} on day ${day! + 1}`, hasDay: true }] : [];
  if (there.length + when.length) return [...there, ...when];
  // The place is already where it was asked to be, so the order carries `isSoAlready` instead of a
  // move.
  return [days ? { ...first, does: isSoAlready } : first];
};

const coffee: Rule = (read) => {
  const { places, kinds, clocks, span, hasCoffee } = read;
  const isOther = places.length + kinds.length + clocks.length > 0 || !!span;
  if (!hasCoffee || isOther || !saysOnly(read, 'free', 'one', 'more', 'food', ...parts))
    return null;
  const [part, other] = partOf(read);
  return other ? null : [{ text: `a coffee break${part ? ` in the ${inEnglish[part]}` : ''}` }];
};

/**
 * The sequence is part of the logic: hours and meals come before sights, and the broad `placed`
 * comes last.
 */
const rules: Rule[] = [
  mealAt,
  noMeal,
  cheaper,
  calmer,
  free,
  begins,
  ends,
  fewest,
  otherTable,
  more,
  coffee,
  kindReplaced,
  noKind,
  inTurn,
  swap,
  dayMoved,
  moved,
  longerTrip,
  placesGone,
  replaced,
  placed,
];

/** What a part of a request asks for, where all that it says has its place in that; else null. */
export function ordersIn(read: Read): Order[] | null {
  for (const rule of rules) {
    const orders = rule(read);
    // An empty list counts as no answer, just like null.
    if (orders?.length) return orders;
  }
  return null;
}
