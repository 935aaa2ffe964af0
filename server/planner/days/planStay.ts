import { kilometres } from '../guide/distance';
import { windowsOn } from '../guide/openHours';
import type { Sight } from '../guide/places.types';
import type { Taste } from '../reading/wish.types';
import { schedule } from './schedule';
import { dayBounds, planDays, type LeftOut, type StayDay, type StayTask } from './planDays';
import { sightItem } from './sightItem';
import { isStrenuous, isUnwanted, suits } from './sightWorth';
import { withTables } from './withTables';

export function planStay(task: StayTask): StayDay[] {
  const { city, taste } = task;
  const seen = withGreatSights(task);
  const { planned, without } = withTables(seen.planned, task);
  const leftOut = [...seen.leftOut, ...without];
  for (const id of idsIn(planned)) task.used.add(id);
  const left = city.sights.filter(({ id }) => !task.used.has(id) && !taste.unwanted?.includes(id));
  const isSteep = (sight: Sight) => sight.tags.includes('iconic_sites') && isStrenuous(sight);
  const tooSteep = taste.gentle ? left.filter(isSteep).map(({ name }) => name) : [];
  return planned.map((each, index) => ({
    ...each,
    ...(each.kind === 'light' && { easyBecause: reasonOf(each, left, taste) }),
    ...(index === 0 && tooSteep.length > 0 && { tooSteep }),
    ...(index === 0 && leftOut.length > 0 && { leftOut }),
  }));
}

const idsIn = (days: StayDay[]): number[] =>
  days.flatMap(({ items }) => items.flatMap(({ what }) => ('place' in what ? what.place.id : [])));

/**
 * Nobody comes home from Cairo without the pyramids, nor without what they asked for: where other
 * wishes leave no room, those get a day.
 */
function withGreatSights(task: StayTask): { planned: StayDay[]; leftOut: LeftOut[] } {
  const { city, taste, used } = task;
  const [first, ...others] = city.sights;
  const asked = others.filter(({ id }) => taste.named.includes(id));
  const leftOut: LeftOut[] = [];
  let planned = planDays(task);
  for (const sight of [first, ...asked]) {
    const isTooSteep = taste.gentle && isStrenuous(sight) && !taste.named.includes(sight.id);
    if (isTooSteep || used.has(sight.id) || idsIn(planned).includes(sight.id)) continue;
    const other = withSight(sight, planned, task);
    if (Array.isArray(other)) planned = other;
    else leftOut.push({ place: sight.name, why: other });
  }
  // Whoever has planned their days has left it out themselves.
  return { planned, leftOut: planned.some(({ kind }) => kind === 'own') ? [] : leftOut };
}

/** The days with one more sight, and with all that they have to keep, or why there is none. */
function withSight(sight: Sight, planned: StayDay[], task: StayTask): StayDay[] | LeftOut['why'] {
  const { city, days, taste } = task;
  if (isUnwanted(sight, taste)) return 'unwanted';
  if (days.every((day) => windowsOn(sight, day).length === 0)) return 'closed';
  const kept = idsIn(planned).filter((id) => taste.named.includes(id) || id === city.sights[0].id);
  for (const index of bestDaysFor(sight, planned, task)) {
    const sights = [sight, ...sightsNear(sight, planned[index], taste)];
    const other = planDays({ ...task, must: { sights, index } });
    const seen = idsIn(other);
    if ([sight.id, ...kept].every((id) => seen.includes(id))) return other;
  }
  return 'no_time';
}

/** The positions of the days on which it is open, those first that have it at its best. */
function bestDaysFor(sight: Sight, planned: StayDay[], task: StayTask): number[] {
  const costOf = ({ day, city, hotel }: StayDay, index: number) => {
    const visit = sightItem(sight, { city, taste: task.taste, day });
    return schedule([visit], dayBounds(task, index, hotel))?.cost ?? null;
  };
  return planned
    .map((day, index) => ({ index, cost: costOf(day, index) }))
    .flatMap(({ index, cost }) => (cost === null ? [] : { index, cost }))
    .sort((a, b) => a.cost - b.cost)
    .map(({ index }) => index);
}

const sameWalkKm = 5;

/** What the day would have shown without it, but for what lies far away. */
function sightsNear(sight: Sight, { city, items }: StayDay, { named }: Taste): Sight[] {
  const others = items.flatMap(({ what }) => (what.type === 'sight' ? [what.place] : []));
  return [...others]
    .filter((each) => named.includes(each.id) || kilometres(each, sight) < sameWalkKm)
    .sort(
      (a, b) =>
        Number(named.includes(b.id)) - Number(named.includes(a.id)) ||
        city.sights.indexOf(a) - city.sights.indexOf(b),
    );
}

function reasonOf({ day }: StayDay, left: Sight[], taste: Taste): StayDay['easyBecause'] {
  const open = left.filter((sight) => windowsOn(sight, day).length > 0);
  if (open.length === 0) return 'seen';
  return open.some((sight) => suits(sight, taste, day)) ? undefined : 'unsuited';
}
