import { session } from '@/core/session/session';
import { clock } from '@/platform/clock/clock';
import type { User } from '@/records/user';

import { tripActions } from './tripActions';

test('family can be asked to watch over a listed trip, but not over one that they share', () => {
  const state = { ...session.store.getState(), user: { id: 1 } as User };
  jest.spyOn(session.store, 'getState').mockReturnValue(state);
  const today = new Date(clock.now()).toISOString().slice(0, 10);
  const watch = tripActions.find(({ key }) => key === 'watch-over-me')!;
  const listed = { id: 7, from_date: today, to_date: today };
  expect(watch.when!(listed, true)).toBe(true);
  expect(watch.when!({ ...listed, is_watched: true }, true)).toBe(false);
  expect(watch.when!({ ...listed, from_date: '2001-01-01', to_date: '2001-01-02' }, true)).toBe(
    false,
  );
});
