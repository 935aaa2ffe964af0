import type { Window } from '../../planner/guide/openHours';
import { entriesOf } from '../../trips/hours/dayEntries';
import { withEntries } from '../hours/fitting';
import { roomFor } from '../hours/roomFor';
import { canGo, isSet } from '../hours/whatStays';
import { noRoom } from '../hours/whyNot';
import { withoutHole } from '../hours/withoutHole';
import { isAtSea, isSameTown, mostVisits, visitsOf, type Outcome, type Work } from '../plan';
import { leastFirst } from './calmer';

/** "Could something move to Friday?": a day with one thing less, for which the other one has room. */
export function givenTo(task: Work, from: number, to: number, part?: Readonly<Window>): Outcome {
  const { plan, telling, words } = task;
  const [day, other] = [plan.days[from]!, plan.days[to]];
  if (!other) return { refused: words.say('no_such_day', { count: plan.days.length }) };
  const all = leastFirst(day, part).filter((entry) => canGo(entry) && !isSet(entry));
  const hasRoom = !isAtSea(other) && isSameTown(day, other) && visitsOf(other).length <= mostVisits;
  for (const entry of hasRoom ? all : []) {
    const room = roomFor(other, entry, task);
    if (!room) continue;
    const left = withEntries(day, withoutHole(day, entriesOf(day), entry, task), telling);
    const days = plan.days.with(from, left).with(to, withEntries(other, room.entries, telling));
    return { plan: { ...plan, days } };
  }
  const [least] = all;
  return least
    ? noRoom(task, least.stop!.name ?? '', to)
    : { refused: words.say('easy_already', {}) };
}
