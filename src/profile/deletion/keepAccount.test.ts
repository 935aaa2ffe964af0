/*
 * Runs `keepAccount` against scripted answers and checks the notice for a success, a refusal with
 * a reason, an empty answer and a lost connection.
 */
import { scriptBackend } from '@/core/client/scriptedBackend';
import { dialog } from '@/core/ui/dialog';

import { keepAccount } from './keepAccount';

test.each([
  ['yes', [200, { success: true }], ['Your account stays']],
  ['why not', [200, { success: false, error: 'Too late' }], ['Error', 'Too late']],
  ['nothing', [204], ['Error', expect.stringMatching(/./)]],
  ['nothing, without a network', 'lost', ['Error', expect.stringContaining('connection')]],
] as const)('who keeps an account hears what the backend has said: %s', async (_, answer, said) => {
  jest.spyOn(console, 'warn').mockImplementation();
  const notice = jest.spyOn(dialog, 'notice').mockImplementation();
  scriptBackend({ 'POST /api/mobile/auth/cancel_deletion': answer });
  await keepAccount();
  // Compares the last notice, so an error shown after the success would fail the first row.
  expect(notice).toHaveBeenLastCalledWith(...said);
});
