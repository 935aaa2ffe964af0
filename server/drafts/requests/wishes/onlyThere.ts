import type { Order } from '../../orders/order';
import { withAllThatStays } from '../../orders/apply/together/emptied';
import { says } from '../../orders/token';
import type { Understood } from '../message';

/** "Saturday should be the museum only", which is on another day; "all of Saturday but the museum" takes it to be there. */
export const onlyThere = ({ found, base }: Understood, orders: Order[]): Order[] =>
  says(found.said.flat(), 'only') ? withAllThatStays(orders, base) : orders;
