/*
 * Runs the app's session and its expense outbox against a test server, to see what becomes of an
 * expense that a guest has entered offline once the traveller signs in to an account. Each row
 * brings one trouble into the sign-in, then compares what is left in the outbox with what the
 * account holds on the server. The trip must be planned as the guest, and the expense put into the
 * outbox offline, before the sign-in, or there would be nothing to carry over.
 */
import { newExpenseForm } from '@/papers/expenses/expenseForm';
import { expenseOutbox } from '@/papers/expenses/expenseOutbox';
import { startPapers } from '@/papers/start';
import { clock } from '@/platform/clock/clock';
import { setNetwork } from '@/platform/network/network.node';

import { openPhone, startTestServer } from '../../../server/testing/phone';
import { ENV } from '../client/env';
import { getGuestTokenToLink } from '../session/guest';
import { session } from '../session/session';
import { newWaiting } from './newWaiting';

beforeAll(startPapers);

type Trouble =
  | 'none'
  | 'token ran out'
  | 'answer lost'
  | 'refused'
  | 'no room'
  | 'no room, and no word of the guest';

test.each<[trouble: Trouble, becomes: string, sent: string[], left: object[]]>([
  ['none', 'goes on in the account', ['Dinner'], []],
  ['token ran out', 'goes on in the account', ['Dinner'], []],
  ['answer lost', 'goes on in the account', ['Dinner'], []],
  ['refused', 'comes back to the traveller', [], [{ isDraft: true }]],
  ['no room', 'waits for the guest to return', [], [{ isDraft: false }]],
  ['no room, and no word of the guest', 'waits for the guest to return', [], [{ isDraft: false }]],
])('trouble at the sign-in: %s. What a guest has entered %s', async (trouble, _, sent, waits) => {
  jest.spyOn(console, 'warn').mockImplementation();
  const server = await startTestServer({ planSeconds: 0 });
  const send = globalThis.fetch;
  // Leads the app's API requests to the test server. Other addresses stay as they are.
  globalThis.fetch = (address, init) =>
    send(String(address).replace(ENV.API_URL, server.origin), init);
  const until = async (holds: () => Promise<boolean> | boolean) => {
    while (!(await holds())) await clock.advance(500);
  };
  const connect = (isOn: boolean) => setNetwork({ connected: isOn, reachable: isOn });
  try {
    await session.start();
    await session.signInAsGuest();
    const { user: guest, token: guestToken } = session.store.getState();
    const phone = openPhone(server.origin, guestToken);
    const { user_trip_preference: trip } = await phone.plan('2 days in Porto');
    connect(false);
    const form = { ...newExpenseForm('EUR'), amount: '20', description: 'Dinner' };
    // `newWaiting` marks the entry with the present user, who is still the guest here.
    const dinner = { ...newWaiting('dinner'), tripId: trip.id, isDraft: false, form };
    await expenseOutbox.put(dinner);

    const signIn = (proof: object) =>
      openPhone(server.origin).post('/users/auth/google_mobile/callback', {
        id_token: 'local:ida@example.com:Ida',
        ...proof,
      });
    // Ends the guest's token on the server, past the app, which goes on holding it.
    if (trouble === 'token ran out') await phone.call('DELETE', '/api/mobile/auth/sign_out');
    // In the rows without room the sign-in goes without the guest's token, so the expense stays
    // with the guest.
    const guest_token = trouble.startsWith('no room') ? null : await getGuestTokenToLink();
    let answer = await signIn({ guest_token });
    if (trouble === 'answer lost') {
      // The server has handled the first sign-in, but the app never hears of it. Online again, the
      // app loses its guest, and only then does the traveller sign in a second time, now without a
      // guest's token.
      connect(true);
      await until(() => !session.store.getState().user);
      answer = await signIn({});
    }
    if (trouble === 'refused')
      await phone.post('/dev/misbehave', { match: '^.*/trip_expenses', status: 422 });
    if (trouble === 'no room, and no word of the guest')
      await phone.post('/dev/misbehave', { match: '^.*/guest/token', status: 500, times: 1 });
    await session.signInWith(answer);
    connect(true);
    const { user, token } = session.store.getState();
    const left = () => expenseOutbox.read();
    // Waits for one of three ends: the entry is gone, has come back as a draft, or was tried at
    // least once and still belongs to the guest.
    await until(async () => {
      const [one] = await left();
      return !one || one.isDraft || (one.attempts > 0 && one.userId === guest!.id);
    });
    expect(await left()).toMatchObject(waits);
    // The staged refusal matches the path read below as well, so it has to end first.
    await phone.call('DELETE', '/dev/misbehave');
    const path = `/users/${user!.id}/user_trip_preferences/${trip.id}/trip_expenses`;
    const { expenses = [] } = await openPhone(server.origin, token).get(path);
    expect(expenses.map((one: { description: string }) => one.description)).toEqual(sent);
  } finally {
    await session.signOut();
    await expenseOutbox.discard(() => true);
    // What still has its time would keep the test from ending.
    await clock.advance(3_600_000);
    globalThis.fetch = send;
    await server.close();
  }
});
