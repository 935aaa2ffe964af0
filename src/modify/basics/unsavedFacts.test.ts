/*
 * Follows a trip's facts through the outbox against scripted answers: kept and retried, refused
 * but kept for the form, dropped with a deleted trip, and sent even when storage fails.
 */
import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { clock } from '@/platform/clock/clock';
import { kv } from '@/platform/storage/kv';

import { factsSender, unsavedFacts } from './unsavedFacts';

test('facts leave without their form, and wait there once the backend won’t have them', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  session.store.setState({ user: { id: 1 } });
  const { calls } = scriptBackend({
    'PATCH /users/1/user_trip_preferences/9': [
      [423, { error: 'Being polished' }],
      [422, { error: 'Too long' }],
      [404, { error: 'No such trip' }],
      [200, { id: 9 }],
    ],
  });
  // First what a reopened form would find, then what is still due to be sent.
  const left = async () => [await unsavedFacts.of(9), await factsSender.unsent(1)];
  await unsavedFacts.save(9, { name: 'Roma' });
  expect(await left()).toEqual([{ name: 'Roma' }, ['change']]);
  await clock.advance(30_000);
  await factsSender.flush();
  // The second answer, 422, marks the entry as refused: the form still finds it, but it no longer
  // counts as unsent, and an hour later there is no third request.
  expect(await left()).toEqual([{ name: 'Roma' }, []]);
  await clock.advance(3_600_000);
  expect(calls.map(({ body }) => body)).toEqual([
    { user_trip_preference: { name: 'Roma' } },
    { user_trip_preference: { name: 'Roma' } },
  ]);
  // Another phone has deleted the trip.
  expect(await unsavedFacts.save(9, { name: 'Rome' })).toMatchObject({ kind: 'refused' });
  expect(await left()).toEqual([undefined, []]);

  jest.spyOn(kv, 'set').mockRejectedValue(new Error('disk is full'));
  expect(await unsavedFacts.save(9, { name: 'Rome' })).toMatchObject({ kind: 'sent' });
});
