import type { Order } from '../../orders/order';
import { says, type Token } from '../../orders/token';
import type { StoredDay } from '../../../trips/trips';
import { keysOn, type Plan } from '../../plan';

/** What one plan has and another one hasn't. */
export const newIn = ({ days }: Plan, other: Plan): string[] => {
  const old = keysOn(...other.days);
  return keysOn(...days).flatMap((key) => (!key || old.includes(key) ? [] : key));
};

/** "No, a big park", "not that one": it is to be another one than the last message has come to. */
export const isOtherThan = (tokens: Token[]): boolean =>
  says(tokens, 'kind', 'kinds') ||
  (says(tokens, 'it', 'other') &&
    says(tokens, 'not', 'keep', 'drop', 'correct', 'instead', '<instead'));

/** "A bit less on Friday", and then "no, not that one": what has gone for it is wanted there, and something else goes. */
export function withStillThere(base: Plan, plan: Plan, orders: Order[]): Plan {
  const gone = orders.every(({ do: deed }) => deed === 'ease') ? newIn(base, plan) : [];
  const days = base.days.map((day): StoredDay => {
    const own = gone.filter((key) => keysOn(day).includes(key));
    const { asked } = day.content;
    const wished = [...(asked?.wished ?? []), ...own];
    return own.length ? { ...day, content: { ...day.content, asked: { ...asked, wished } } } : day;
  });
  return { ...base, days };
}
