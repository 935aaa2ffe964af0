import { mortalPhone } from '@/core/outbox/mortalPhone.testkit';
import type { Unsent } from '@/core/session/sessionSteps';
import { clock } from '@/platform/clock/clock';
import { files } from '@/platform/files/files';
import { kv } from '@/platform/storage/kv';
import { secrets } from '@/platform/storage/secrets';

const load = jest.requireActual;
let left: () => Unsent[] = () => ['pin'];
const phone = mortalPhone('http://nowhere.example', { kv, secrets, files }, () => {
  const app = {
    ...load<typeof import('@/core/session/session')>('@/core/session/session'),
    ...load<typeof import('./leaveOnceSent')>('./leaveOnceSent'),
    ...load<typeof import('expo-router')>('expo-router'),
  };
  app.session.onEnding({ unsent: async () => left() });
  app.startLeaving('/audio');
  return app;
});
afterAll(() => phone.end());

test('who leaves once everything is sent does so after a new start too, and not while that is unknown', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  phone.connect(false);
  let { session, leaveOnceSent } = phone.start();
  await phone.until(session.start());
  await phone.until(session.signIn('token', { id: 1 }));
  await leaveOnceSent(left());

  let router;
  ({ session, router } = phone.start());
  await phone.until(session.start());
  const user = () => session.store.getState().user?.id;
  const ways: unknown[] = [];
  jest.mocked(router.navigate).mockImplementation((to) => void ways.push(to, user()));
  await clock.advance(20_000);
  left = () => {
    throw new Error('The list can’t be read');
  };
  await clock.advance(20_000);
  expect(user()).toBe(1);
  left = () => [];
  await clock.advance(20_000);
  expect(user()).toBeUndefined();
  // Nothing is entered any more while that is under way.
  expect(ways).toEqual(['/profile', 1]);

  // Whoever comes back doesn't leave again.
  await phone.until(session.signIn('token', { id: 1 }));
  await clock.advance(20_000);
  expect(user()).toBe(1);
});
