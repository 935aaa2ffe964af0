import { scriptBackend } from '@/core/client/scriptedBackend';
import { clock } from '@/platform/clock/clock';
import { dialog } from '@/core/ui/dialog';

import { checkForUpdates } from './checkForUpdates';

jest.mock('@/core/ui/dialog', () => ({ dialog: { ask: jest.fn() } }));

const MINUTE = 60_000;

test('asks for the update until the traveller has it, and not at every glance at the phone', async () => {
  const tooOld = [200, { min_supported_version: '2.0' }] as const;
  const { calls } = scriptBackend({ 'GET /api/app_update': ['lost', tooOld, tooOld, [204]] });
  const ask = jest.mocked(dialog.ask);
  jest.spyOn(console, 'warn').mockImplementation();
  const counts = () => [calls.length, ask.mock.calls.length];

  await checkForUpdates();
  await clock.advance(4 * MINUTE);
  await checkForUpdates();
  expect(counts()).toEqual([1, 0]);
  await clock.advance(MINUTE);
  await checkForUpdates();
  expect(counts()).toEqual([2, 1]);

  // The notice is still open.
  await clock.advance(5 * MINUTE);
  await checkForUpdates();
  expect(counts()).toEqual([3, 1]);

  // Back from the store, whatever was done there.
  ask.mock.calls[0][0].buttons![0].onPress!();
  await checkForUpdates();
  expect(counts()).toEqual([4, 1]);
});
