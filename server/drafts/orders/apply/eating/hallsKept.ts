import { entriesOf } from '../../../../trips/hours/dayEntries';
import type { Plan, Work } from '../../../plan';
import { keysOn } from '../../../plan';
import { sightOf } from '../../../sightOf';
import { putPlace } from '../placing/putPlace';

const hasAll = ({ days }: Plan, now: Plan): boolean =>
  keysOn(...days).every((key) => keysOn(...now.days).includes(key));

/** A market at which they had lunch is still worth a visit once that is at a table: where its day has time for both. */
export function withHallsKept(work: Work, after: Plan): Plan {
  const left = keysOn(...after.days);
  const halls = work.plan.days.flatMap((day, at) =>
    entriesOf(day).flatMap((entry) =>
      sightOf(entry) && !left.includes(entry.stop!.stop_key) ? [{ stop: entry.stop!, at }] : [],
    ),
  );
  return halls.reduce((plan, { stop, at }) => {
    const place = { key: stop.stop_key ?? '', name: stop.name ?? '' };
    const put = putPlace({ ...work, plan }, place, [at]);
    const isMore = 'plan' in put && hasAll(plan, put.plan);
    return isMore ? put.plan : plan;
  }, after);
}
