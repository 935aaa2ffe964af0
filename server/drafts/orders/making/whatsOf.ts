import { isCalled, isOnlyKind, isSameWord, orElse } from '../kindsOf';
import type { Ask, Days, Place, What } from '../order';
import { inTownsOf, stopsOn, type SeenPlan } from '../seenPlan';
import { says, type Token, ownOf } from '../token';
import { isQuality } from '../toldWords';
import type { Step } from '../net/listen';
import { namedAlike } from './namedAlike';
import { placeThen } from './placeThen';
import { notYetThen, standingThen } from './standingThen';
import { aboutWhat, whichNew } from './whichNew';

/** A message, and the plan that it is about. */
export interface Told {
  message: Token[];
  plan: SeenPlan;
  /** What has to be asked before anything is done. */
  unclear: Ask[];
  /** It is said in place of the last message. */
  isAnew?: boolean;
}

interface Sought {
  /** Where it stands; null where nobody says that. */
  on: Days;
  /** It shall be in the plan, and needn't yet. */
  isNew?: boolean;
  /** Nothing else is said of it: "put the museum back" is about the one that has gone. */
  isBack?: boolean;
  /** The days on which it shall be, where that is all that is said of it. */
  to?: Days;
}

type Standing = ReturnType<typeof stopsOn>;

/** The stops of a plan that a kind can mean: those that are called so before others. */
function standing(plan: SeenPlan, said: string, kind: string, on: Days) {
  const all = stopsOn(plan, null);
  const other = orElse(kind);
  const exact = all.filter(({ stop }) => stop.kinds.includes(kind));
  const known =
    exact.length || !other ? exact : all.filter(({ stop }) => stop.kinds.includes(other));
  const called = known.filter(({ stop }) => isCalled(stop.name, said, kind));
  const own = called.length ? called : known;
  const there = own.filter(({ day }) => !on || on.includes(day));
  // "The gardens on Saturday" are those of the town in which they are then.
  const near = own.filter(({ day }) => inTownsOf(plan, on).includes(day));
  return [there, near].find(({ length }) => length) ?? own;
}

/** What has gone of a kind, the last first. */
const goneOf = ({ gone = [] }: SeenPlan, { value }: Token): Standing =>
  gone.filter(({ stop }) => stop.kinds.includes(value as string));

/** "Monday is too full, skip the museum"; beside places of Athens, the market is the one there. */
function daysMeant(token: Token, { message, plan }: Told): Days {
  // The day of the last message was another matter.
  const since = message.findLastIndex(({ is }) => is === '|') + 1;
  const isOwn = message.indexOf(token) >= since;
  const part = isOwn ? message.slice(since) : message.slice(0, since);
  const named = part.flatMap(({ is, value }) => (is === 'days' ? (value as number[]) : []));
  if (named.length) return named;
  const keys = part.flatMap(({ is, value }) => (is === 'place' ? (value as Place).key : []));
  const towns = stopsOn(plan, null).flatMap(({ stop, day }) =>
    keys.includes(stop.key) ? plan.days[day]!.town : [],
  );
  const there = [...plan.days.keys()].filter((day) => towns.includes(plan.days[day]!.town));
  return there.length ? there : null;
}

/** "Friday is full, the museum on Saturday please": one that isn't there yet, and of Friday if that has any. */
function movable(token: Token, told: Told, to: number[]): Standing {
  const all = standing(told.plan, token.said, token.value as string, null);
  const others = all.filter(({ day }) => !to.includes(day));
  const named = others.filter(({ day }) => daysMeant(token, told)?.includes(day));
  return named.length ? named : others;
}

/** "The modern art museum": the one that has a word of that in its name, too. */
function calledSo(all: Standing, token: Token, message: Token[]): Standing {
  const words = message.filter(({ is }) => is !== '-');
  const at = words.indexOf(token);
  const beside = [words[at - 1], words[at + 1]].flatMap((one) =>
    one && /^kinds?$/.test(one.is) ? one.said : [],
  );
  const own = token.said.split(' ').filter((one) => !isOnlyKind(one, token.value as string));
  return all.filter(({ stop }) =>
    stop.name
      .toLowerCase()
      .split(/[^\p{L}]+/u)
      .some((word) => [...beside, ...own].some((said) => isSameWord(word, said))),
  );
}

/** "The flea market": of two markets, the one of which the guide says that. */
function toldOf(all: Standing, { told = [] }: Token): Standing {
  const own = all.filter(({ stop }) => told.some(({ key }) => key === stop.key));
  return own.length === 1 ? own : all;
}

/** "Senso-ji early, and the museum after that", "the museum before the castle": of two, the one of that day. */
function besideNamed(all: Standing, { message, plan }: Told): Standing {
  const own = ownOf(message);
  const keys = own.flatMap(({ is, value, said, isThe }) => {
    if (is === 'place') return (value as Place).key;
    const called = is === 'kind' && isThe ? standing(plan, said, value as string, null) : [];
    return called.length === 1 ? called[0]!.stop.key : [];
  });
  const days = stopsOn(plan, null).flatMap(({ stop, day }) => (keys.includes(stop.key) ? day : []));
  const there = all.filter(({ day }) => days.includes(day));
  return there.length === 1 ? there : all;
}

/** "The opera in Rome", and not that of Florence */
function whereMeant(token: Token, told: Told): Days {
  const town = told.message.findLast(({ is }) => is === 'town')?.value;
  const { days } = told.plan;
  return town ? [...days.keys()].filter((at) => days[at]!.town === town) : daysMeant(token, told);
}

/** "The museum" is one of the plan, and has to be asked for where there are several. */
function whatOfKind(token: Token, told: Told, sought: Sought, isOwn: boolean): What {
  const { on, isNew, isBack, to } = sought;
  const { message, plan, unclear } = told;
  const kind = token.value as string;
  // "Drop a museum"
  if (!isOwn && !isNew && token.isA) return { kind, count: 1 };
  const [known, ...others] = token.isThe
    ? calledSo(standing(plan, token.said, kind, null), token, message)
    : [];
  const isKnown = !!known && !others.length;
  const own = isNew && !isKnown ? whichNew(token, told, whereMeant(token, told)) : undefined;
  if (own) return own;
  const isAny = token.is === 'kinds' || says(message, 'all');
  if (!isOwn && (isNew ? !token.isThe : isAny)) return { kind };
  const away = to ? movable(token, told, to) : [];
  const all = standing(plan, token.said, kind, null);
  const alike = token.isThe ? namedAlike(all, message) : all;
  const here =
    alike.length < all.length
      ? alike
      : away.length
        ? away
        : standing(plan, token.said, kind, on ?? daysMeant(token, told));
  // "Only the castle on Thursday", and then "the museum on Saturday instead": that has just gone.
  const lost = says(message, '=drop') && token.isThe && here.length > 1 ? goneOf(plan, token) : [];
  const isLost = isBack || !here.length || lost.length === 1;
  const gone = isLost ? goneOf(plan, token).slice(0, 1) : [];
  const so = calledSo(here, token, message);
  const called = toldOf(so.length === 1 ? so : here, token);
  const some = isNew ? notYetThen(called, message) : standingThen(called, message);
  // "The museum an hour shorter", and then "no, drop the museum"
  const spoken = some.filter(({ stop }) => plan.lately?.includes(stop.key));
  const there = spoken.length ? spoken : some.filter(({ day }) => plan.latelyOn?.includes(day));
  // "Something green", and then "an ice cream after that"
  const isBefore = message.indexOf(token) < message.findLastIndex(({ is }) => is === '|');
  const meant = (token.isThe || isBefore) && there.length === 1 ? there : some;
  const found = gone.length ? gone : besideNamed(meant, told);
  // "Pas d'église jeudi", and the only one is on Wednesday
  const isNone = on && !token.isThe && message[message.indexOf(token) - 1]?.is === 'no';
  if (isNone && !found.some(({ day }) => on.includes(day))) return { kind };
  if (found.length === 1) {
    const { key, name } = found[0]!.stop;
    return { place: { key, name } };
  }
  // "No museum on Monday" is any of them.
  const isOne = isOwn || token.isThe || (!on && !isNew && !says(message, 'no', 'less', 'busy'));
  if (found.length > 1 && isOne)
    unclear.push({
      about: 'which',
      said: token.said,
      of: found.map(({ stop: { key, name }, day }) => ({ place: { key, name }, day })),
    });
  return { kind };
}

const whole: Record<string, What> = {
  lunch: { meal: 'lunch' },
  dinner: { meal: 'dinner' },
  tables: 'tables',
  all: 'all',
  stop: { kind: 'stop' },
};

/** "The viewpoints in the evening": all that the plan has of them. */
const eachOf = (token: Token, told: Told, { on, isNew }: Sought): What[] =>
  isNew && token.is === 'kinds' && token.isThe
    ? standing(
        told.plan,
        token.said,
        token.value as string,
        // "And the gardens after that": none of another town than the last message was about.
        on ?? whereMeant(token, told) ?? inTownsOf(told.plan, told.plan.latelyOn),
      ).map(({ stop: { key, name } }) => ({ place: { key, name } }))
    : [];

/** What these steps name, each thing once. */
export function whatsOf(steps: Step[] = [], told: Told, sought: Sought): What[] {
  const found: What[] = [];
  for (const [at, step] of steps.entries()) {
    const isOne = steps[at - 1] === 'one';
    const isOwn = steps[at - 1] === 'own';
    // "The second stop"
    const before = steps[at - 1];
    const nth = typeof before === 'number' ? told.message[before] : undefined;
    if (typeof step === 'string') {
      if (nth && step === 'stop') found.push({ kind: 'stop', nth: nth.value as number });
      else if (step === 'stop' && sought.isNew && !isOne) found.push(aboutWhat(told));
      else if (step in whole)
        found.push(isOne && step === 'stop' ? { kind: 'stop', count: 1 } : whole[step]!);
      continue;
    }
    const token = told.message[step];
    if (!token || token.is === 'figure' || token.is === 'ordinal') continue;
    if (token.is === 'place') {
      const { key, name } = placeThen(token, told);
      found.push({ place: { key, name } });
    } else if (token.is === 'pick')
      found.push(
        ...(token.value as What[]).map((one) =>
          isOne && typeof one === 'object' && 'kind' in one ? { kind: one.kind, count: 1 } : one,
        ),
      );
    else if (token.is === 'meal') found.push({ meal: token.value as 'lunch' });
    else if (token.is === 'tables') found.push('tables');
    else if (token.is === 'kinds' && sought.isBack && goneOf(told.plan, token).length)
      found.push(
        ...goneOf(told.plan, token).map(({ stop: { key, name } }) => ({ place: { key, name } })),
      );
    else if (token.is === 'kind' || token.is === 'kinds') {
      const [own] = isOne && steps[at - 2] === 'own' ? movable(token, told, sought.to ?? []) : [];
      if (own) {
        found.push({ place: { key: own.stop.key, name: own.stop.name } });
        continue;
      }
      const each = isOne ? [] : eachOf(token, told, sought);
      const one = (): What =>
        isOne ? { kind: token.value as string, count: 1 } : whatOfKind(token, told, sought, isOwn);
      found.push(...(each.length ? each : [one()]));
    }
    // "Something less morbid", "something quirky"
    else if (isQuality(token.said)) found.push({ kind: 'stop' });
    else if (/^(?:less|more)$/.test(told.message[step - 1]?.is ?? '') && !sought.on)
      found.push({ kind: 'stop' });
    // What the last message came to has signs that nobody has said, and a dish is no place.
    else if (token.said && token.is !== 'dish')
      told.unclear.push({ about: 'word', said: token.said, isNew: sought.isNew });
  }
  return [...new Map(found.map((one) => [JSON.stringify(one), one])).values()];
}
