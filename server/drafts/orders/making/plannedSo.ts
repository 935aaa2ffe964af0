import type { Place } from '../order';
import { stopsOn, type SeenPlan } from '../seenPlan';
import type { Token } from '../token';

/** "The zoo" is that of the plan, though another town of the trip has one that is called so. */
export function plannedSo({ said, value }: Token, plan: SeenPlan): Place | undefined {
  const [, kind] = /^the (\w+)$/.exec(said) ?? [];
  const stops = kind ? stopsOn(plan, null).map(({ stop }) => stop) : [];
  const [own, ...more] = stops.filter(({ kinds }) => kinds.includes(kind!));
  const isThere = stops.some(({ key }) => key === (value as Place).key);
  return own && !more.length && !isThere ? { key: own.key, name: own.name } : undefined;
}
