import { localToday } from '@/trips/facts/tripDates';

import type { Overview } from './overview.types';
import { overviewBlocks } from './overviewBlocks';

const LONG_OVER = { from_date: '2020-05-01', to_date: '2020-05-03' };

test.each([
  ['a set-up of trackings alone', { tracking_setup: { run_id: 1, status: 'searching' } }, true],
  ['no word of trackings', {}, false],
  ['prices from before it was over', { price_trackings: [{ id: 1 }], ...LONG_OVER }, false],
])('a trip with %s has a card for them: %s', (_, told, isShown) => {
  const card = overviewBlocks.find(({ key }) => key === 'trackings')!;
  const trip = { id: 1, state: 'planned', ...told };
  expect(card.when({ trip, isOwner: true } as Overview)).toBe(isShown);
});

test('prices are offered to be tracked until a trip begins', () => {
  const card = overviewBlocks.find(({ key }) => key === 'trackTrip')!;
  const isOffered = (from_date: string) => {
    const trip = { id: 1, state: 'planned', from_date, to_date: '2099-05-03' };
    return card.when({ trip, tripType: 'trip' } as Overview);
  };
  expect([isOffered('2099-05-01'), isOffered(localToday())]).toEqual([true, false]);
});
