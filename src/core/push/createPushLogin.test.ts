import { clock } from '@/platform/clock/clock';

import { createPushLogin } from './createPushLogin';

/** A service that ties a phone to an account after a while, or never. */
function service({ knows = null as string | null, deaf = false } = {}) {
  const calls: string[] = [];
  const listeners = new Set<(account: string | null) => void>();
  const tie = (account: string | null) => {
    if (deaf) return;
    clock.after(50, () => {
      knows = account;
      listeners.forEach((listener) => listener(account));
    });
  };
  const push = createPushLogin({
    start: async () => {},
    login: (account) => (calls.push(account), tie(account)),
    logout: () => (calls.push('out'), tie(null)),
    accountId: async () => knows,
    onAccountChange: (listener) => (listeners.add(listener), () => listeners.delete(listener)),
    askPermission: async () => true,
  });
  return { push, calls, account: () => knows };
}

let warn: jest.SpyInstance;
beforeEach(() => (warn = jest.spyOn(console, 'warn').mockImplementation()));
afterEach(() => warn.mockRestore());

test('the phone ends up with the account that was asked for last', async () => {
  const { push, account } = service({ knows: 'velmora_1' });
  push.login(2);
  await clock.advance(20);
  push.login(3);
  await clock.advance(10_000);
  expect(account()).toBe('velmora_3');

  push.login(4);
  await clock.advance(20);
  push.logout();
  await clock.advance(60_000);
  expect(account()).toBeNull();

  // The service still names the account that it is about to let go.
  push.login(5);
  await clock.advance(10_000);
  push.logout();
  push.login(5);
  await clock.advance(10_000);
  expect(account()).toBe('velmora_5');
  expect(warn).not.toHaveBeenCalled();
});

test('a phone that is tied already stays so', async () => {
  const { push, calls } = service({ knows: 'velmora_12' });
  push.login(' 12 ');
  await clock.advance(60_000);
  expect(calls).toEqual([]);
});

test('a login that does not take effect is repeated three times', async () => {
  const { push, calls } = service({ deaf: true });
  push.login(7);
  await clock.advance(0);
  await clock.advance(60_000);
  expect(calls).toEqual(['out', ...Array(4).fill('velmora_7')]);
  expect(warn).toHaveBeenCalledTimes(4);
});

test.each([0, '', '0', ' ', -3, '12a', null])('%j is no account', async (id) => {
  const { push, calls } = service();
  push.login(id);
  await clock.advance(10_000);
  expect(calls).toEqual([]);
});
