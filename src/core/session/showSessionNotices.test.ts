import { router } from 'expo-router';

import { clock } from '@/platform/clock/clock';

import { apiFetchJSON } from '../client/apiFetch';
import { forgetPress, presses } from '../client/press';
import { tripApi } from '../client/tripApi';
import * as screen from '../ui/shownPath';
import { session } from './session';
import { showSessionNotices } from './showSessionNotices';
import { turns } from './turns.testkit';

const ANSWER_MS = 5000;

test.each([
  ['apiFetch', () => apiFetchJSON('/list')],
  ['tripApi', () => tripApi.request('/list')],
])('a page leads to the sign-in once by itself, and for each press: %s', async (client, load) => {
  jest.spyOn(console, 'warn').mockImplementation();
  globalThis.fetch = async () => {
    await clock.wait(ANSWER_MS);
    return Response.json({ requires_account: true }, { status: 403 });
  };
  await session.start();
  const stop = showSessionNotices();
  const { navigate } = jest.mocked(router);
  async function opensSignIn(): Promise<boolean> {
    navigate.mockClear();
    const refused = expect(load()).rejects.toMatchObject({ status: 403 });
    await turns();
    await clock.advance(ANSWER_MS);
    await refused;
    return navigate.mock.calls.length > 0;
  }
  async function open(path: string): Promise<void> {
    presses.onTouchStart();
    await clock.advance(100);
    jest.spyOn(screen, 'shownPath').mockReturnValue(path);
    jest.spyOn(screen, 'shownSince').mockReturnValue(clock.running());
  }

  await open(`/${client}/1`);
  expect(await opensSignIn()).toBe(true);
  expect(await opensSignIn()).toBe(false);
  await open('/profile');
  expect(await opensSignIn()).toBe(false);

  await clock.advance(100);
  presses.onTouchStart();
  expect(await opensSignIn()).toBe(true);
  // The sign-in was closed, and the tab behind it shows itself again.
  presses.onTouchStart();
  forgetPress();
  expect(await opensSignIn()).toBe(false);
  stop();
});
