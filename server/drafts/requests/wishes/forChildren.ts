import { readAges } from '../../../planner/reading/readAges';
import type { Order, What } from '../../orders/order';
import { isAbout } from '../../orders/questionTopics';
import type { Language } from '../../orders/wordsOf';

const isAny = (what: What) =>
  typeof what === 'object' && 'kind' in what && what.kind === 'stop' && !what.nth;

/** "Our 6 year old" */
const isOfAge = (text: string) => readAges(text.toLowerCase()).some((age) => age < GROWN);
const GROWN = 13;

/** "The kids will be bored there, swap it for something else": for something that is for children. */
export const forChildren = (orders: Order[], text: string, language: Language): Order[] =>
  isAbout(text, 'children', language) || isOfAge(text)
    ? orders.map((order) =>
        order.do === 'put'
          ? { ...order, what: order.what.map((one) => (isAny(one) ? { kind: 'family' } : one)) }
          : order,
      )
    : orders;
