import { withFewer } from '../../doing/calmer';
import { withCheaperStops } from '../../doing/cheaperStops';
import { hours } from '../../doing/freeHours';
import { givenTo } from '../../doing/givenTo';
import { withoutLongWays } from '../../doing/lessWalking';
import { oneMore } from '../../doing/moreOf';
import { underRoofs } from '../../doing/underRoofs';
import { type Outcome, type Work } from '../../plan';
import type { Days, Order } from '../order';
import { daysOr, onDays, onEach, refusedFor } from './working';

/** Who names a day or two wants less walking on each of them; one that is easy already keeps none from it. */
function walkingLess(days: Days, work: Work): Outcome {
  if (days?.length !== 2) return withoutLongWays(onDays(work, days));
  let { plan } = work;
  const told: string[] = [];
  let refused: Outcome | null = null;
  for (const at of days) {
    const outcome = withoutLongWays(onDays({ ...work, plan }, [at]));
    refused ??= 'refused' in outcome ? outcome : null;
    if ('plan' in outcome) ({ plan } = outcome);
    told.push(
      ...('plan' in outcome
        ? (outcome.told ?? [])
        : [work.words.say('ways_short_on', { day: at + 1 })]),
    );
  }
  return plan === work.plan && refused ? refused : { plan, told };
}

/** Days of another kind, without a word on what shall go or come. */
export function ease(
  { like, part, days, most, to }: Extract<Order, { do: 'ease' }>,
  work: Work,
): Outcome {
  const own = onDays(work, days);
  const then = part && hours[part];
  switch (like) {
    case 'calm':
      if (to !== undefined && days?.length === 1) return givenTo(work, days[0]!, to, then);
      return withFewer(part ? onDays(work, daysOr(work, days)) : own, then, most);
    case 'walk':
      return walkingLess(days, work);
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
