import { planner } from '../../../testing/plannedTrip';
import { carryOut } from '../../orders/apply/together/carryOut';
import type { Order } from '../../orders/order';
import type { Plan } from '../../plan';
import { tripWords } from '../../../planner/words/tripWords';
import { keptAfterAll } from './keptAfterAll';

const { planned, close } = planner();
afterAll(close);

test('"not the church" brings back the one that has just gone, and no question which of them', () => {
  const { days, telling } = planned('Rome and Florence, 6 days from 3 May 2027');
  const calmer: Order = { do: 'ease', like: 'calm', days: [5] };
  const work = { telling, words: tripWords('en'), today: '2027-03-01', newRow: () => 1, at: null };
  const { plan } = carryOut([calmer], { ...work, plan: { days } }) as { plan: Plan };
  const keep = (is: string) => ({
    said: [],
    goesOn: [{ is, value: 'church', said: 'church' }],
    orders: [{ do: 'keep', days: null, what: [{ kind: 'church' }] } as Order],
  });
  const last = { said: [], orders: [calmer] };
  expect(keptAfterAll(keep('kind'), last, { days }, plan)).toEqual([
    calmer,
    expect.objectContaining({
      what: [{ place: expect.objectContaining({ name: 'Santa Croce' }) }],
    }),
  ]);
  // "The other churches can stay" takes nothing back.
  expect(keptAfterAll(keep('kinds'), last, { days }, plan)).toBeNull();
});
