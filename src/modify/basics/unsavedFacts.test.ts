import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { clock } from '@/platform/clock/clock';

import { factsSender, unsavedFacts } from './unsavedFacts';

test('facts leave without their form, and wait there once the backend won’t have them', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  session.store.setState({ user: { id: 1 } });
  const { calls } = scriptBackend({
    'PATCH /users/1/user_trip_preferences/9': [
      [423, { error: 'Being polished' }],
      [422, { error: 'Too long' }],
    ],
  });
  const left = async () => [await unsavedFacts.of(9), await factsSender.unsent(1)];
  unsavedFacts.keep(9, { name: 'Rom' });
  unsavedFacts.keep(9, { name: 'Roma' });
  await factsSender.flush();
  expect(await left()).toEqual([{ name: 'Roma' }, ['change']]);
  await clock.advance(30_000);
  await factsSender.flush();
  expect(await left()).toEqual([{ name: 'Roma' }, []]);
  await clock.advance(3_600_000);
  expect(calls.map(({ body }) => body)).toEqual([
    { user_trip_preference: { name: 'Roma' } },
    { user_trip_preference: { name: 'Roma' } },
  ]);
});
