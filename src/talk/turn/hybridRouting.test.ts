/*
 * Checks how a request is routed and matched with and without a network, with the language model
 * mocked so that its calls can be observed. The first test covers when the offline path may
 * consult the model, the second what the phone adds to a sparse backend match, and the third
 * carries out a finished match in a given mode.
 */
import { generateResponse } from '@/assistant/llmInferenceService';
import { modelManager } from '@/assistant/modelManager';
import { scriptBackend } from '@/core/client/scriptedBackend';
import { clock } from '@/platform/clock/clock';
import { setNetwork } from '@/platform/network/network.node';
import { matchRequest } from '@/sentences/matchRequest';

import { setConversationExchangesFromHistory } from '../context/conversationContext';
import { setRecentEntities } from '../context/recentEntities';
import { executeCommandHybrid, matchCommandHybrid } from './hybridRouting';

jest.mock('@/assistant/llmInferenceService', () => ({ generateResponse: jest.fn() }));

test('offline, a request that is whole by itself doesn’t wait for the assistant', async () => {
  setNetwork({ connected: false, reachable: false });
  jest.spyOn(modelManager, 'isReady').mockReturnValue(true);
  jest.mocked(generateResponse).mockResolvedValue('{}');
  const command = 'AnswerQuestion' as const;
  // With an earlier question on record, a request could be read as going on from it. Whole
  // requests have to skip that step.
  setConversationExchangesFromHistory([
    { id: '1', timestamp: clock.now(), text: 'How old is Rome?', command, success: true },
  ]);
  const { mode, match } = await matchCommandHybrid('Take me to my hotel', {});
  expect([mode, match.command, match.args.own]).toEqual([
    'offline_ai',
    'DirectionsToDestination',
    'stay',
  ]);
  // Whole requests other than directions still pass through `matchCommandWithLlm`, so this also
  // requires that they get through it without a call to the model.
  const whole = ['Take me to the Louvre', '¿Qué toca ahora?', '¿Qué hacemos mañana?', 'Translate'];
  for (const request of whole) await matchCommandHybrid(request, {});
  // "there" is now resolved by `applyCommandContext`, which comes before the conversation is
  // looked at.
  setRecentEntities({ destination: { value: 'Louvre', at: clock.now(), fromText: '' } });
  await matchCommandHybrid('Take me there', {});
  expect(generateResponse).not.toHaveBeenCalled();
  // The counter-check: this request does reach the model, so the silence before it is not just a
  // mock that nothing could call. It has to come after that expectation.
  await matchCommandHybrid('and there?', {});
  expect(generateResponse).toHaveBeenCalled();
});

test.each([
  ['Take me to my hotel', 'DirectionsToDestination', { destination: 'my hotel' }, { own: 'stay' }],
  ['What is next?', 'WhereAreWeGoing', { day_reference: 'today' }, { about: 'next' }],
  ['Remove the Louvre', 'ModifyTrip', { region: 'Paris' }, { wish: 'Remove the Louvre' }],
])('“%s” is understood also by a plain backend', async (request, command, args, heard) => {
  setNetwork({ connected: true, reachable: true });
  // The backend sends just the command and its arguments. `withHeard` adds what the phone heard
  // only if both arrive at the same command, so each row also depends on the phone's own match.
  scriptBackend({ 'POST /audio_commands/match': [200, { command, args }] });
  const { match } = await matchCommandHybrid(request, {});
  expect(match.args).toMatchObject({ ...args, ...heard });
});

test.each([
  ['online', true, 'near you'],
  ['offline_keyword', false, 'if you’ve saved this area'],
] as const)('the phone’s map finds an ATM, %s', async (mode, reachable, told) => {
  setNetwork({ connected: reachable, reachable });
  const result = await executeCommandHybrid(matchRequest('I need an ATM'), mode, {});
  expect(result).toMatchObject({
    responseText: expect.stringContaining(told),
    help: { place: 'ATM' },
  });
});
