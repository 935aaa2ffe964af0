import { withFewer } from '../../doing/calmer';
import { withCheaperStops } from '../../doing/cheaperStops';
import { hours } from '../../doing/freeHours';
import { givenTo } from '../../doing/givenTo';
import { strainOn, withoutLongWays } from '../../doing/lessWalking';
import { oneMore } from '../../doing/moreOf';
import { underRoofs } from '../../doing/underRoofs';
import { type Outcome, type Work } from '../../plan';
import type { Days, Order } from '../order';
import { daysOr, firstOf, onDays, onEach, refusedFor } from './working';

/** Who names a day or two wants less walking on each of them, and is told of one on which that can't be. */
function walkingLess(days: Days, work: Work, isFlat?: true): Outcome {
  if (days?.length !== 2) return withoutLongWays(onDays(work, days), isFlat);
  const { words } = work;
  let { plan } = work;
  const [told, short]: [string[], string[]] = [[], []];
  for (const at of days) {
    const outcome = withoutLongWays(onDays({ ...work, plan }, [at]), isFlat);
    if ('plan' in outcome) {
      ({ plan } = outcome);
      told.push(...(outcome.told ?? []));
    } else {
      const strain = strainOn(plan.days[at]!, false, work);
      short.push([words.say('ways_short_on', { day: at + 1 }), strain ?? ''].join(' ').trim());
    }
  }
  return plan === work.plan ? { refused: short.join('\n') } : { plan, told: [...told, ...short] };
}

/** Days of another kind, without a word on what shall go or come. */
export function ease(
  { like, part, days, most, to, isFlat }: Extract<Order, { do: 'ease' }>,
  work: Work,
): Outcome {
  const own = onDays(work, days);
  const then = part && hours[part];
  switch (like) {
    case 'calm':
      if (to && days?.length === 1) {
        const given = () => givenTo(work, { from: days[0]!, to, part: then, isFlat });
        // Where no other day has a free hour for it, it goes.
        return to.length > 1 ? firstOf([given, () => withFewer(own, then)]) : given();
      }
      // Who names two days wants less on each of them.
      return days?.length === 2
        ? onEach(work, days, (now, at) => withFewer(onDays(now, [at]), then, most))
        : withFewer(part ? onDays(work, daysOr(work, days)) : own, then, most);
    case 'walk':
      return walkingLess(days, work, isFlat);
    case 'cheap':
      return withCheaperStops(own);
    case 'full':
      return oneMore(own, !!days, then);
    case 'indoors': {
      const on = daysOr(work, days);
      return on
        ? onEach(work, on, (now, at) => underRoofs(now, at, then))
        : refusedFor(work, 'which_day');
    }
  }
}
