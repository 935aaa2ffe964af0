/*
 * Plays one guest's story against a real local server instead of scripted answers: sign in, plan a
 * trip, sign out, come back. It shows that account, trip and chosen language outlast the sign-out,
 * while the old token does not.
 */
import { ENV } from '../client/env';
import { repeatable } from '../client/repeatable';
import { tripApi } from '../client/tripApi';
import { getCurrentLocale, setLocale } from '../texts/texts';
import { deviceLocale } from '@/platform/language/locale';
import { whenPlanned } from '@/trips/open/tripStatus';

import { startTestServer } from '../../../server/testing/phone';
import { session } from './session';

test('a guest plans a trip on the local backend, signs out and returns to it', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  const server = await startTestServer();
  // Taken before the replacement below, which would otherwise call itself without end.
  const send = globalThis.fetch;
  globalThis.fetch = (address, init) =>
    send(String(address).replace(ENV.API_URL, server.origin), init);
  try {
    await session.start();
    await session.signInAsGuest();
    const { user: guest, token } = session.store.getState();
    expect(guest).toMatchObject({ anonymous: true, preferred_language: 'en' });

    // For them it is the third already.
    jest.spyOn(deviceLocale, 'timeZone').mockReturnValue('Asia/Seoul');
    // 16:23 UTC is 01:23 on 3 January in Seoul, nine hours ahead, so "tomorrow" is the 4th.
    // Counted in UTC it would be the 3rd.
    await tripApi.request('/dev/clock', repeatable('POST', { now: '2027-01-02T16:23:00Z' }));
    const { id } = await tripApi.createTrip({ query: 'From tomorrow 2 days in Lisbon' });
    const { user_trip_preference: trip } = await whenPlanned(id, 50);
    expect(trip?.from_date).toBe('2027-01-04');
    expect(trip?.day_itineraries).toHaveLength(2);

    setLocale('es');
    await session.signOut();
    // The old token is passed by hand because the session holds none any more.
    const refused = tripApi.request('/api/mobile/auth/me', { authToken: token });
    await expect(refused).rejects.toMatchObject({ status: 401 });

    await session.signInAsGuest();
    expect(session.store.getState().user?.id).toBe(guest!.id);
    // The guest's record said "en" at first; the language in which the phone was left wins.
    expect(getCurrentLocale()).toBe('es');
    await session.refreshUser();
    expect(getCurrentLocale()).toBe('es');
    const kept = await tripApi.getTrip({ id: trip!.id, type: 'user_trip', userId: guest!.id });
    expect(kept).toMatchObject({ id: trip!.id, name: '2 días en Lisboa' });
  } finally {
    await server.close();
  }
});
