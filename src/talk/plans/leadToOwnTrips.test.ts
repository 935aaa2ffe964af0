/*
 * Plans two trips without an account, signs in, and checks that only the adopted one now leads to
 * the traveller's own copy, 9 instead of 7.
 */
import { scriptBackend } from '@/core/client/scriptedBackend';
import { rememberAnonymousTrip } from '@/core/session/adoption';
import { session } from '@/core/session/session';
import { clock } from '@/platform/clock/clock';

import { startTalk } from '../start';
import { voicePlans } from './voicePlans';

test('what was planned without an account opens as one’s own trip, once there is one', async () => {
  startTalk();
  scriptBackend({
    'POST /trips/7/adopt': [200, {}],
    'GET /trips/7/status': [
      200,
      { state: 'planned', user_trip_preference: { id: 9, trip_id: 7, type: 'user_trip' } },
    ],
  });
  // Both plans start out alike; trip 8 is never remembered for adoption, so its link must stay as
  // it was.
  for (const [historyId, tripId] of [
    ['adopted', 7],
    ['somebody else’s', 8],
  ] as const) {
    voicePlans.begin(historyId, { query: 'Lisbon', isLong: false });
    voicePlans.update(historyId, { phase: 'planned', tripId, href: `/trip/${tripId}` });
  }
  // Has to come before signing in, which is when remembered trips are adopted.
  await rememberAnonymousTrip(7);
  await session.signIn('a', { id: 1 });
  await clock.advance(0);
  const { links } = voicePlans.store.state;
  expect(links.adopted).toMatchObject({ href: '/user-trip/9', owned: true });
  expect(links['somebody else’s']).toMatchObject({ href: '/trip/8', owned: false });
});
