/*
 * Turns a wish that has been read into the orders that change the plan. The table at the end picks
 * a maker by the first word of the deed; it gets the wish, its days and all that was said, and
 * looks up things, hours and lengths through the helpers. What comes back is a list of orders,
 * empty where nothing is to change and null where the wish makes no sense. Some makers also push
 * to `said.questions`, and still return their orders beside the question.
 */
import { mealOf, stopsOn } from './seenPlan';
import { isWishedLength, says, type Token } from './tokens/token';
import type { Meal, Order, What } from '../order';
import { ownWords, standsAt, valueOf, type Said } from './said';
import { picked, thingsIn } from './things';
import { daysOf } from './days';
import { hourOf, lengthOf, partOf, shiftOf, usageOf, whenOf } from './when';
import type { Wish } from './wishes';

export type Days = number[] | null;
type Making = (wish: Wish, days: Days, said: Said) => Order[] | null;

/**
 * Minutes by which a visit grows or shrinks when no length is said.
 */
const A_BIT = 30;
export const isMeal = (what: What | undefined): what is { meal: Meal } => !!what && 'meal' in what;
const keyOf = (what: What) => ('place' in what ? what.place.key : '');

/** "Can we eat at eight?" */
const mealAt = (at: number | undefined, part?: string): Meal =>
  (at === undefined ? part !== 'afternoon' && part !== 'morning' : at >= 1020) ? 'dinner' : 'lunch';

const put: Making = (wish, days, said) => {
  const { has } = wish;
  const replaced = thingsIn(has.instead, said, { on: days, isEach: true });
  const [old, ...others] = replaced;
  // Without a first step, or with one that is a word and no index, this is undefined and the check
  // below fails.
  const meant = said.words[Number(has.what?.[0])];
  // "Other museums instead of these"
  if (meant?.is === 'kinds' && `${has.what}` === `${has.instead}`) {
    // One order for each thing that goes: two museums give two orders, each for a new one of that
    // kind.
    const what = { kind: meant.value as string };
    return replaced.map((one) => ({ do: 'put', days, what, instead: one }));
  }
  // With a time in the wish, the days tell where the thing stands now (`on`); without one they
  // tell where it shall go (`to`).
  const isTimed = !!(has.at ?? has.before ?? has.after) || wish.is.length > 0;
  const named = thingsIn(has.what, said, {
    isNew: true,
    isEach: true,
    ...(isTimed ? { on: days } : { to: days }),
  });
  const when = whenOf(wish, named[0], days, said);
  const isOpen = !named.length || ('kind' in named[0] && named[0].kind === 'stop');
  const [near] = thingsIn(has.near, said);
  const [first] = named;
  // "Dinner in Trastevere" is where they eat, and not when.
  if (isMeal(first) && near && 'place' in near) return eat(wish, days, said);
  // Who only wants to see the sun rise or set has named no place, so a viewpoint is put there.
  const what = (when?.sun && isOpen ? [{ kind: 'viewpoint' }] : named).map((one): What => {
    // "Replace the castle, it's closed" says what goes, and not what comes.
    if (JSON.stringify(one) === JSON.stringify(old)) return { kind: 'stop' };
    // A table with a time, a day or a part is a meal: at 780 minutes it is lunch, from 1020 on
    // dinner.
    if (!('kind' in one) || one.kind !== 'table') return one;
    // "More food"
    return when || days || partOf(wish)
      ? { meal: mealAt(when?.at, partOf(wish)) }
      : { kind: 'cafe' };
  });
  // Nothing can stand before or after itself, so such a wish makes no sense, as does one that
  // names nothing.
  if (
    !what.length ||
    what.some((one) => JSON.stringify(one) === JSON.stringify(when?.beside?.what))
  )
    return null;
  // Something that is only to be moved needs a target. Neither time, day nor replacement is known
  // here, so we ask.
  const isMoved = isMeal(what[0]) || says(ownWords(said), 'move', 'other', 'turn', 'anew');
  if (!when && !days && !old && isMoved) said.questions.push({ ask: 'when' });
  return [
    ...what.map((one, at): Order => ({
      do: 'put',
      days,
      what: one,
      ...(when && { when }),
      ...(old && at === 0 && { instead: old }),
    })),
    // "Parks instead of museums" leaves none of them.
    ...others.map((one): Order => ({ do: 'drop', days, what: one })),
  ];
};

const mealThen = (meal: Meal, days: Days, at: number): Order => ({
  do: 'put',
  days,
  what: { meal },
  when: { at },
});

/** "All but the castle", "only one museum": what goes is named one by one. */
function allBut(what: What[], but: What[], days: Days, { plan }: Said): What[] {
  // For "only one museum" the exception is itself a kind, and that kind decides what is looked at.
  // Otherwise the kinds come from what is to go.
  const counted = but.flatMap((one) => ('kind' in one ? one.kind : []));
  const kinds = counted.length ? counted : what.flatMap((one) => ('kind' in one ? one.kind : []));
  const some = stopsOn(plan, days).filter(({ stop }) =>
    kinds.some((kind) =>
      kind === 'stop' ? !stop.kinds.includes('table') : stop.kinds.includes(kind),
    ),
  );
  // Of a counted kind the first in the plan stays: with three museums the second and third go.
  // Places that were named as exceptions stay by their key.
  const kept = [...but.map(keyOf), ...(counted.length ? [some[0]?.stop.key] : [])];
  return some.flatMap(({ stop: { key, name } }) =>
    kept.includes(key) ? [] : { place: { key, name } },
  );
}

const drop: Making = (wish, days, said) => {
  const what = thingsIn(wish.has.what, said, { on: days });
  // "One museum" becomes a bare kind, which tells `allBut` to count. An "own" goes together with
  // the step after it, as the two are looked up as one thing.
  const but = (wish.has.but ?? []).flatMap((step, at, all): What[] => {
    const token = typeof step === 'number' ? said.words[step] : undefined;
    const isCounted = all[at - 1] === 'one' && /^kinds?$/.test(token?.is ?? '');
    return isCounted
      ? [{ kind: token!.value as string }]
      : thingsIn(all.slice(at && all[at - 1] === 'own' ? at - 1 : at, at + 1), said, {
          on: days,
          isEach: true,
        });
  });
  const part = partOf(wish);
  const nth = wish.is.includes('first') ? 1 : wish.is.includes('last') ? -1 : undefined;
  // "Too many museums" is one less, and not none.
  const isFewer = says(ownWords(said), 'less') && !says(ownWords(said), 'all', 'each');
  // "The last museum" or "fewer museums" must not drop the whole kind, so `picked` narrows it down
  // first.
  const gone = (but.length ? allBut(what, but, days, said) : what).flatMap((one) =>
    'kind' in one && (nth || (isFewer && one.all))
      ? picked({ kind: one.kind, nth }, { on: days }, said)
      : one,
  );
  // "All of Sunday in the Uffizi", which is on Friday
  const come = but.filter((one) => days && 'place' in one && !standsAt(one, days, said).length);
  // The drops come first, then the excepted places that don't stand on these days yet are put
  // there. That holds only where all was to go.
  return what.length
    ? [
        ...gone.map((one): Order => ({ do: 'drop', days, what: one, ...(part && { part }) })),
        ...(wish.deed === 'drop' && wish.has.what?.includes('all') ? come : []).map(
          (one): Order => ({ do: 'put', days, what: one }),
        ),
      ]
    : null;
};

/** "Monday's dinner with Tuesday's": the restaurants in which they have it. */
const tablesFor = (meal: Meal, days: Days, { plan }: Said): What[] =>
  stopsOn(plan, days).flatMap(({ stop }) =>
    stop.kinds.includes('table') && mealOf(stop) === meal
      ? { place: { key: stop.key, name: stop.name } }
      : [],
  );

const swap: Making = ({ has }, days, said) => {
  const named = thingsIn(has.what, said, { on: days, isEach: true });
  const [first] = named;
  // One meal on named days stands for the tables of those days, as a swap needs two things.
  const what =
    named.length === 1 && isMeal(first) && days ? tablesFor(first.meal, days, said) : named;
  // Two things change places. With nothing named, exactly two days are swapped as a whole; any
  // other count makes no sense.
  if (what.length === 2) return [{ do: 'swap', days, what: what as [What, What] }];
  return what.length || days?.length !== 2 ? null : [{ do: 'swap', days }];
};

/** What a table is to be like, or to serve. */
function likeOf({ has, is }: Wish, { words }: Said): string {
  const tokens = (has.what ?? []).flatMap((step): Token[] =>
    typeof step === 'number' ? [words[step]] : [],
  );
  const [first] = tokens;
  const own = first && (/^kinds?$/.test(first.is) ? first.value : first.said);
  // The most telling word wins: a dish, then the sort of the first token, then its kind or the
  // word as it was said. Only without any of them do "cheap" and "good" count, and at last
  // "other".
  const dish = tokens.find((token) => token.is === 'dish')?.value ?? first?.sort ?? own;
  return (
    (dish as string | undefined) ?? ['cheap', 'good'].find((one) => is.includes(one)) ?? 'other'
  );
}

const eat: Making = (wish, days, said) => {
  const [old] = thingsIn(wish.has.instead, said, { on: days, isEach: true });
  const [there] = old ? standsAt(old, days, said) : [];
  const [near] = thingsIn(wish.has.near, said);
  const [beside] = near ? standsAt(near, days, said) : [];
  // Which meal it is may depend on the hour, so the hour is read as one for dinner at first. Once
  // the meal is known, it is read again for the order that sets the time.
  const at = hourOf(wish.has.at, 'dinner', said);
  const own = wish.has.what?.find((step) => step === 'lunch' || step === 'dinner');
  const part = partOf(wish);
  const isSaid = at !== undefined || !!part;
  // From the surest hint to the weakest: the meal that was said, the one being replaced, the hour
  // at which the old table stands, and then the hour or part that was asked for. Without any of
  // them the order names no meal.
  const meal =
    own ??
    (isMeal(old) ? old.meal : undefined) ??
    (there?.at ? mealAt(there.at) : undefined) ??
    (isSaid ? mealAt(at, part) : undefined);
  const day = (there ?? beside)?.day;
  // If no day is named, it is the one on which the old table stands, or else the place nearby.
  const on = days ?? (day === undefined ? null : [day]);
  if (near && !on) said.questions.push({ ask: 'day' });
  return [
    {
      do: 'eat',
      days: on,
      like: likeOf(wish, said),
      ...(meal && { meal }),
      ...(near && 'place' in near && { near: near.place }),
    },
    ...(meal && at !== undefined ? [mealThen(meal, on, hourOf(wish.has.at, meal, said)!)] : []),
  ];
};

const free: Making = (wish, days, said) => {
  const { has, is } = wish;
  const part = partOf(wish);
  const use =
    part === 'evening'
      ? 'evening'
      : part === 'morning'
        ? 'morning'
        : usageOf(wish, undefined, days, said);
  const [after] = thingsIn(has.after, said, { on: days });
  // "The rest of the day after the castle"; a meal is on each.
  const [there] = after && !isMeal(after) ? standsAt(after, days, said) : [];
  // Both ends are read with the same use, so that a bare number is taken in the light of the part
  // of day or of what the wish is about.
  const from = hourOf(has.from, use, said);
  const to = hourOf(has.to, use, said);
  // "Wednesday afternoon free", and then "only until four"
  const known = said.words.find(({ is }) => /^=(?:afternoon|evening)$/.test(is))?.is.slice(1);
  // An end alone leaves open where the free time starts, so a part that is known among the words
  // fills in; the slice cuts off its "=".
  const within =
    part ?? (to !== undefined && from === undefined ? (known as 'evening' | undefined) : undefined);
  const minutes = lengthOf(has.for, said) ?? (is.includes('while') ? 60 : undefined);
  // From 840 for 120 minutes ends at 960. The length is then left out of the order, since the two
  // ends already hold it.
  const until = from !== undefined && minutes ? from + minutes : to;
  // The day on which the thing stands goes before the days that were named.
  const on = there ? [there.day] : days;
  if (!on && !says(ownWords(said), 'each', 'all')) said.questions.push({ ask: 'day' });
  return [
    {
      do: 'free',
      days: on,
      ...(within && { part: within }),
      ...(from !== undefined && { from }),
      ...(until !== undefined && { to: until }),
      ...(minutes && from === undefined && { minutes }),
      ...(after && { after }),
    },
  ];
};

const stay: Making = (wish, days, said) => {
  const what = thingsIn(wish.has.what, said, { on: days, isEach: true });
  const minutes = lengthOf(wish.has.for, said);
  const isShift = wish.is.includes('later') || wish.is.includes('earlier');
  if (!what.length || !(minutes || isShift)) return null;
  // "Longer" or "shorter" changes what is planned (`by`), while a length alone replaces it
  // (`minutes`).
  const long = isShift ? { by: shiftOf(wish, minutes ?? A_BIT) } : { minutes };
  return what.map((one) => ({ do: 'stay', days, what: one, ...long }));
};

/** "Start at ten", "done by six", "finish an hour earlier" */
const day: Making = (wish, days, said) => {
  const { deed, has } = wish;
  const edge = deed.startsWith('begin') ? 'begins' : 'ends';
  // The bare deeds "begin" and "end" shift the edge by a length; "begins" and "ends" equal the
  // name of the field and set it to an hour.
  if (deed !== edge) {
    const by = shiftOf(wish, lengthOf(has.what, said));
    return [{ do: 'day', days, by, ...(edge === 'ends' && { edge: 'end' }) }];
  }
  // "Done by eleven", on the day on which they go home
  const isHome = days?.length === 1 && days[0] === said.plan.days.length - 1;
  const at = hourOf(has.what, edge === 'begins' ? 'morning' : isHome ? 'visit' : 'evening', said);
  return at === undefined ? null : [{ do: 'day', days, [edge]: at }];
};

const isDate = (value: unknown): value is string => /^\d{4}-/.test(String(value));

const trip: Making = (wish, _, said) => {
  // This must come first: a wished length would otherwise be read below as a shift or a date.
  if (isWishedLength(said.words)) return [{ do: 'refuse', days: null, why: 'length' }];
  const value = valueOf<string | number | number[]>(wish.has.what, said) ?? 1;
  if (wish.deed !== 'trip on')
    // "Later, on the weekend after" names no length.
    return typeof value === 'number'
      ? [{ do: 'trip', days: null, by: shiftOf(wish, value) }]
      : null;
  // A list holds days of the plan, so the trip is to begin on the date of the first of them. A day
  // without a date fails the check below.
  const begins = Array.isArray(value) ? said.plan.days[value[0]]?.date : value;
  if (isDate(begins)) return [{ do: 'trip', days: null, begins }];
  // "Start the trip in Venice"
  return says(ownWords(said), 'town') ? [{ do: 'refuse', days: null, why: 'towns' }] : null;
};

const ease: Making = ({ deed }, days) => {
  // The deed holds its manner after a space: "ease calm" gives "calm".
  const like = deed.slice(5);
  // Who has too little on a day wants one more thing there.
  if (like === 'full') return [{ do: 'put', days, what: { kind: 'stop' } }];
  return [{ do: 'ease', days, like: like as 'calm' }];
};

/** What each first step of a wish makes of it; null where that makes no sense. */
export const makers: Record<string, Making> = {
  put,
  drop,
  swap,
  eat,
  free,
  stay,
  ease,
  trip,
  begin: day,
  begins: day,
  end: day,
  ends: day,
  // Empty and not null: the wish is understood and changes nothing.
  keep: () => [],
  undo: (_wish, _days, said) => {
    const own = ownWords(said);
    // "Reverse the trip" turns round where it goes, and takes nothing back.
    const isTurned = says(own, 'swap') && says(own, 'trip') && !says(own, 'undo');
    return [isTurned ? { do: 'refuse', days: null, why: 'towns' } : { do: 'undo', days: null }];
  },
  refuse: (wish, _, said) => {
    // Every word is offered as a day, so those named anywhere in the message are found and go
    // along with the refusal.
    const beside = daysOf({ ...wish, has: { on: [...said.words.keys()] } }, null, [], said);
    const why = wish.deed.slice(7) as 'hotel';
    return [{ do: 'refuse', days: null, why, ...(beside && { beside }) }];
  },
};
