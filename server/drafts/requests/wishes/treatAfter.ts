import { isTreat } from '../../../planner/guide/treats';
import type { Order, Read } from '../../orders/order';
import { says } from '../../orders/token';

/** "Cake after the museum", where a day has two of them: after the last one, nobody has to be asked. */
export function withTreatAfter(found: Read): Read {
  if (!('ask' in found) || found.ask.about !== 'which') return found;
  const { said, goesOn, ask, rest = [] } = found;
  const tokens = said.flat();
  const treat = tokens.find(({ is, value }) => is === 'kind' && isTreat(value as string));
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
