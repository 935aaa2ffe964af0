import { isTreat } from '../../../planner/guide/treats';
import type { Order, Read } from '../../orders/order';
import { says } from '../../orders/token';

/** "Cake after the museum", where a day has two of them: after the last one, nobody has to be asked. */
export function withTreatAfter(found: Read): Read {
  if (!('ask' in found) || found.ask.about !== 'which') return found;
  const { said, goesOn, ask, rest = [] } = found;
  const tokens = said.flat();
  const treat = tokens.find(({ is, value }) => is === 'kind' && isTreat(value as string));
  const days = tokens.find(({ is }) => is === 'days')?.value as number[] | undefined;
  // "Croissants on Sunday before the museum", when they see none then: first of all
  if (treat && days && !ask.of.some(({ day }) => days.includes(day)) && says(tokens, 'before')) {
    const what = [{ kind: treat.value as string }];
    const order: Order = { do: 'put', what, days, when: { edge: 'first' } };
    return { said, ...(goesOn && { goesOn }), orders: [order, ...rest] };
  }
  const last = ask.of.at(-1);
  const isOnOne = ask.of.every(({ day }) => day === last?.day);
  if (!treat || !last || !isOnOne || !says(tokens, 'after')) return found;
  const put: Order = {
    do: 'put',
    what: [{ kind: treat.value as string }],
    days: [last.day],
    when: { beside: { side: 'after', what: { place: last.place } } },
  };
  return { said, ...(goesOn && { goesOn }), orders: [put, ...rest] };
}
