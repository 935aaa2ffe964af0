import { kitchenOf } from '../../../planner/guide/dishes';
import type { Token } from '../../orders/token';

/** "A Japanese dinner, kaiseki or whatever": the dish, and not only its kitchen. */
export function dishIn(tokens: Token[]): string | undefined {
  const all = tokens.flatMap(({ is, value }) => (is === 'dish' ? (value as string) : []));
  return all.find(kitchenOf) ?? all[0];
}
