import { scriptBackend } from '@/core/client/scriptedBackend';
import { clearAuthData } from '@/core/client/credentials';
import { session } from '@/core/session/session';
import { clock } from '@/platform/clock/clock';

import { createQrSignIn } from './qrSignIn';

const CODE = 'GET /wechat/qr_code';
const STATUS = 'GET /wechat/qr_status_mobile';
const code = [200, { session_token: 's&1', qr_code_png: 'https://x.example/1.png' }] as const;
const pending = [200, { status: 'pending' }] as const;
const confirmed = [
  200,
  { status: 'authenticated', token: 'secret', user: { id: 1, full_name: 'Ann' } },
] as const;
const settle = () => clock.advance(0);

let warn: jest.SpyInstance;
beforeEach(async () => {
  warn = jest.spyOn(console, 'warn').mockImplementation();
  await clearAuthData();
});
afterEach(() => {
  expect(JSON.stringify(warn.mock.calls)).not.toMatch(/secret|s%261|s&1/);
  jest.restoreAllMocks();
});

async function showCode(answers: Parameters<typeof scriptBackend>[0]) {
  const backend = scriptBackend({ [CODE]: code, ...answers });
  const qr = createQrSignIn();
  const onSuccess = jest.fn();
  qr.begin(onSuccess);
  await settle();
  const status = () => qr.store.getState().status;
  expect(status()).toBe('waiting');
  return { backend, qr, onSuccess, status };
}

test('goes on after a lost answer, and signs in once however many answers say so', async () => {
  const slow = clock.wait(6000).then(() => confirmed);
  const { backend, onSuccess, status } = await showCode({
    [STATUS]: ['lost', pending, slow, confirmed],
  });
  await clock.advance(15_000);
  expect(onSuccess).toHaveBeenCalledTimes(1);
  expect([status(), session.store.getState().user?.id]).toEqual(['idle', 1]);
  expect(backend.calls[1].url.searchParams.get('token')).toBe('s&1');
});

test('a confirmation that was on its way when the code was closed still counts', async () => {
  const slow = clock.wait(3000).then(() => confirmed);
  const { qr, onSuccess } = await showCode({ [STATUS]: [slow] });
  await clock.advance(2600);
  qr.close();
  await clock.advance(1000);
  expect(onSuccess).toHaveBeenCalledTimes(1);
});

test('says that the network is missing where that is why no code comes', async () => {
  scriptBackend({ [CODE]: 'lost' });
  const qr = createQrSignIn();
  qr.begin();
  await settle();
  expect(qr.store.getState()).toMatchObject({
    status: 'error',
    problem: expect.stringContaining('connection'),
  });
});

test.each([
  [[200, { status: 'authenticated', user: { id: 1 } }], 'error'],
  [[500, { error: 'Down' }], 'error'],
  [[200, { status: 'expired' }], 'expired'],
] as const)('%j asks for a new code', async (answer, end) => {
  const { onSuccess, status, backend } = await showCode({ [STATUS]: [answer] });
  await clock.advance(10_000);
  expect([status(), onSuccess.mock.calls.length, backend.calls.length]).toEqual([end, 0, 2]);
});
