import { entriesOf } from '../trips/day/dayEntries';
import { apply, type Doable } from './apply/apply';
import { byWorth, isSet, isVisit } from './apply/entries';
import type { Work } from './apply/work';
import { isSameTown } from './plan';

interface Idea {
  order: Doable;
  /** How one asks for it. */
  wish: string;
}

/** Up to three changes that can be made to this very plan, in words that ask for them. */
export function ideasFor(work: Work): string[] {
  const { plan, words } = work;
  const all = [...plan.days.keys()];
  const visitsOn = (at: number) =>
    entriesOf(plan.days[at]).filter((one) => isVisit(one) && !isSet(one));
  const fullest = all.toSorted((one, other) => visitsOn(other).length - visitsOn(one).length);

  const calmer = fullest.map((at): Idea => ({
    order: { do: 'ease', like: 'calm', days: [at] },
    wish: words.say('idea_calm', { day: at + 1 }),
  }));
  const isOut = (at: number) =>
    entriesOf(plan.days[at]).some(({ meal, stop }) => meal === 'dinner' && stop);
  const dinners = all
    .filter(isOut)
    .reverse()
    .map((at): Idea => ({
      order: { do: 'eat', like: 'other', meal: 'dinner', days: [at] },
      wish: words.say('idea_dinner', { day: at + 1 }),
    }));
  // Of a full day what people know best, to the emptiest one in the same town.
  const moved = fullest.flatMap((at, rank): Idea | [] => {
    const stop = visitsOn(at).sort(byWorth).at(-1)?.stop;
    const to = fullest.slice(rank + 1).findLast((on) => isSameTown(plan.days[on], plan.days[at]));
    if (!stop?.stop_key || !stop.name || to === undefined) return [];
    const { stop_key: key, name } = stop;
    return {
      order: { do: 'put', what: { place: { key, name } }, days: [to] },
      wish: words.say('idea_move', { place: name, day: to + 1 }),
    };
  });
  return [calmer, dinners, moved].flatMap(
    (ideas) => ideas.find(({ order }) => 'plan' in apply(order, work))?.wish ?? [],
  );
}
