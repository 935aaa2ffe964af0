import type { Window } from '../../planner/guide/openHours';
import { needsClimbing } from '../../planner/guide/stairs';
import { entriesOf, type DayEntry } from '../../trips/hours/dayEntries';
import { notFull } from '../hours/askedHours';
import { lengthOf } from '../hours/dayItems';
import { withEntries } from '../hours/fitting';
import { gapOn } from '../hours/gapElsewhere';
import { fullness, roomFor } from '../hours/roomFor';
import { canGo, isSet } from '../hours/whatStays';
import { noRoom } from '../hours/whyNot';
import { withoutHole } from '../hours/withoutHole';
import { isAtSea, isSameTown, mostVisits, visitsOf, type Outcome, type Work } from '../plan';
import { sightOf } from '../sightOf';
import { leastFirst } from './calmer';

/** A day is hardly calmer without a glance at a bridge. */
const A_GLANCE = 40;

/** Where there is room for it: in a free hour of one of some days, or on the one that was named. */
function roomIn(to: number[], entry: DayEntry, task: Work) {
  const { days } = task.plan;
  const [best] = notFull(days, to)
    .flatMap((at) => {
      const gap = gapOn(entry, at, task);
      return gap ? { ...gap, cost: gap.cost + fullness(days[at]!) } : [];
    })
    .sort((one, other) => one.cost - other.cost);
  if (best || to.length > 1) return best ?? null;
  const [own] = to;
  const isFull = visitsOf(days[own!]!).length > mostVisits;
  const room = isFull ? null : roomFor(days[own!]!, entry, task);
  return room && { at: own!, ...room };
}

interface Giving {
  from: number;
  to: number[];
  part?: Readonly<Window>;
  /** It is too much for its hills. */
  isFlat?: boolean;
}

function climbs(entry: DayEntry): boolean {
  const sight = sightOf(entry);
  return !!sight && needsClimbing(sight);
}

/** "Could something move to Friday?", "to another day?": a day with one thing less, for which another one has room. */
export function givenTo(task: Work, { from, to, part, isFlat }: Giving): Outcome {
  const { plan, telling, words } = task;
  const day = plan.days[from]!;
  if (!to.some((one) => plan.days[one]))
    return { refused: words.say('no_such_day', { count: plan.days.length }) };
  const near = to.filter((one) => !isAtSea(plan.days[one]!) && isSameTown(day, plan.days[one]!));
  const isLast = (entry: DayEntry) =>
    Number(lengthOf(entry) < A_GLANCE) + Number(!!isFlat && !climbs(entry));
  const all = leastFirst(day, part)
    .filter((entry) => canGo(entry) && !isSet(entry))
    .sort((one, other) => isLast(one) - isLast(other));
  for (const entry of near.length ? all : []) {
    const room = roomIn(near, entry, task);
    if (!room) continue;
    const left = withEntries(day, withoutHole(day, entriesOf(day), entry, task), telling);
    const now = withEntries(plan.days[room.at]!, room.entries, telling);
    return { plan: { ...plan, days: plan.days.with(from, left).with(room.at, now) } };
  }
  const [least] = all;
  if (!least) return { refused: words.say('easy_already', {}) };
  return noRoom(task, least.stop!.name ?? '', to[0]!);
}
