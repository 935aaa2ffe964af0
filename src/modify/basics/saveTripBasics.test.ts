/*
 * Checks that reading a trip for editing doesn't hand out an answer that a save has overtaken, by
 * holding back the first read until the rename is done.
 */
import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';

import { readTripToEdit, saveTripBasics } from './saveTripBasics';

test('a trip that is read while it is being renamed has its new name', async () => {
  session.store.setState({ user: { id: 1, tier: 'free' } });
  const PATH = '/users/1/user_trip_preferences/9';
  const named = (name: string) => [200, { preference: { id: 9, name } }] as const;
  let answer = (_: ReturnType<typeof named>) => {};
  const late = new Promise<ReturnType<typeof named>>((resolve) => (answer = resolve));
  scriptBackend({
    [`GET ${PATH}/edit.json`]: [late, named('Roma')],
    [`PATCH ${PATH}`]: [200, { id: 9, name: 'Roma' }],
  });
  const found = readTripToEdit({ id: 9, userId: 1 });
  await saveTripBasics(9, { user_trip_preference: { name: 'Roma' } });
  // The rename was announced meanwhile, so this old answer is dropped and the second scripted read
  // counts.
  answer(named('Rome'));
  expect((await found).preference.name).toBe('Roma');
});
