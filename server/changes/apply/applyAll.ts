import { apply, type Doable } from './apply';
import type { Plan } from '../plan';
import type { Refused, Work } from './work';

/** What has become of a plan, with why some of what was asked for hasn't been done. */
interface Done {
  plan: Plan;
  told: string[];
  left: string[];
}

/** Carries out one order after the other, or tells why the plan stays as it was. */
export function applyAll(orders: Doable[], work: Work): Done | Refused {
  let { plan } = work;
  const told: string[] = [];
  const refused: Refused[] = [];
  let idle: Refused | undefined;
  for (const [at, order] of orders.entries()) {
    const outcome = apply(order, { ...work, plan });
    // Of two parks, one is better than none.
    const isMore = JSON.stringify(order) === JSON.stringify(orders[at - 1]);
    if ('plan' in outcome) {
      plan = outcome.plan;
      told.push(...(outcome.told ?? []));
    } else if (outcome.isSo || isMore) idle ??= outcome;
    else refused.push(outcome);
  }
  const left = [...new Set(refused.map((one) => one.refused))];
  const newTrip = refused.find(({ help }) => help?.kind === 'new_trip');
  if (!newTrip && plan !== work.plan) return { plan, told, left };
  // The new trip that is offered has the other wishes, too.
  const why = newTrip ?? refused.find(({ help }) => help) ?? refused[0];
  return why ? { ...why, refused: left.join('\n') } : (idle ?? { plan, told, left });
}
