import type { Overview } from './overview.types';
import { overviewBlocks } from './overviewBlocks';

test.each([
  ['a set-up of trackings alone', { tracking_setup: { run_id: 1, status: 'searching' } }, true],
  ['no word of trackings', {}, false],
])('a trip with %s has a card for them: %s', (_, told, isShown) => {
  const card = overviewBlocks.find(({ key }) => key === 'trackings')!;
  const trip = { id: 1, state: 'planned', ...told };
  expect(card.when({ trip, isOwner: true } as Overview)).toBe(isShown);
});

test.each([true, false])('after a trip, its page leads to help while a call stands: %s', (sos) => {
  const day = {
    id: 1,
    recent_visited_location: { latitude: 38.7, longitude: -9.1 },
    recent_visited_location_sos: sos,
  };
  const dates = { from_date: '2026-05-02', to_date: '2026-05-02' };
  const trip = { id: 1, state: 'planned', ...dates, day_itineraries: [day] };
  const card = overviewBlocks.find(({ key }) => key === 'lateCheckIn')!;
  expect(card.when({ trip, isOwner: true, dayNow: null } as Overview)).toBe(sos);
});
