import type { apiFetchJSON } from './apiFetch';
import { scriptBackend } from './scriptedBackend';

const { kv } = jest.requireActual<typeof import('@/platform/storage/kv')>('@/platform/storage/kv');

/** The app as it has just been started. Only what is stored is left. */
function startApp() {
  jest.resetModules();
  jest.doMock('@/platform/storage/kv', () => ({ kv }));
  return jest.requireActual<typeof import('./onePress')>('./onePress');
}

const coffee = { amount: 1.8 };

test('the same press has the same key until it is answered or what it made is seen', async () => {
  const done = [201, {}] as const;
  const { calls } = scriptBackend({
    'POST /a': ['lost', [503], 'lost', 'lost', done, 'lost', 'lost', 'lost'],
  });
  let app = startApp();
  const press = async (what: object) => {
    await app.postOnce('/a', what).catch(() => undefined);
    return (calls.at(-1)!.body as { client_key: string }).client_key;
  };
  const first = await press(coffee);
  expect(await press(coffee)).toBe(first);
  expect(await press({ amount: 2 })).not.toBe(first);
  app = startApp();
  expect(await press(coffee)).toBe(first);
  expect(await press(coffee)).toBe(first);

  const second = await press(coffee);
  expect(second).not.toBe(first);
  await app.endPresses([{ id: 1, client_key: first }]);
  expect(await press(coffee)).toBe(second);
  await app.endPresses([{ id: 1, replies: [{ id: 2, client_key: second }] }]);
  expect(await press(coffee)).not.toBe(second);
});

test('a call that changes something says what happens when it arrives twice', () => {
  type Options = Parameters<typeof apiFetchJSON>[1];
  // @ts-expect-error: neither `postOnce` nor `repeatable`.
  const unsaid: Options = { method: 'POST' };
  expect(unsaid).toBeTruthy();
});
