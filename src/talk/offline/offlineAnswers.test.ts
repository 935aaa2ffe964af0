import { unloadModel } from '@/assistant/loadedModel';
import { modelManager } from '@/assistant/modelManager';
import { modelStore } from '@/assistant/modelState';
import { clock } from '@/platform/clock/clock';
import { device } from '@/platform/app/deviceFacts.node';
import { languageModel } from '@/platform/languageModel/languageModel';
import type { CompletionRequest } from '@/platform/languageModel/languageModel.types';
import { matchRequest } from '@/sentences/matchRequest';
import { tripCache } from '@/trips/copies/tripCache';

import { executeCommandOffline, MATCH_TIMEOUT_MS, matchCommandWithLlm } from './offlineMatcher';
import { saveTrip } from './savedTrips.testkit';

const ask = (query: string, more = {}) =>
  executeCommandOffline({ command: 'AnswerQuestion', args: { query } }, more);

test('without an assistant the phone offers the one that it can run', async () => {
  device.memoryGiB = 8;
  expect((await ask('Is the water safe?')).error).toBe(
    'You’re offline. Nuvi can do this without a connection — download Nuvi when you’re back online.',
  );
  device.memoryGiB = 1;
  expect((await ask('Is the water safe?', { offlineReason: 'weak_signal' })).error).toBe(
    'The connection is too weak for this right now. Try again when the signal is better.',
  );
});

describe('with an assistant', () => {
  /** What the model writes next, piece by piece. Null is a model that never begins. */
  let pieces: string[] | null = [];
  let asked: CompletionRequest[] = [];
  const says = (answer: string) => void (pieces = answer.match(/[^]{1,3}/g) ?? []);

  beforeAll(async () => {
    jest.spyOn(console, 'log').mockImplementation();
    jest.spyOn(console, 'warn').mockImplementation();
    jest.spyOn(languageModel, 'load').mockImplementation(async () => {
      let stop = () => {};
      return {
        async complete(request) {
          asked.push(request);
          if (!pieces) await new Promise<void>((end) => (stop = end));
          pieces?.forEach((piece) => request.onToken?.(piece));
          return pieces?.join('') ?? '';
        },
        stop: async () => stop(),
        release: async () => undefined,
      };
    });
    await modelManager.initialize();
    modelStore.setState({ activeModel: 'dessa', dessaState: 'ready' });
  });
  beforeEach(() => void (asked = []));
  afterEach(() => tripCache.clearAll());
  afterAll(unloadModel);

  test('one that doesn’t start is not to be downloaded once more', async () => {
    jest.mocked(languageModel.load).mockRejectedValueOnce(new Error('No memory'));
    expect((await ask('Is the water safe?')).error).toMatch(/couldn’t start.* try again/);
  });

  test('an answer grows in plain words, and the model is loaded for it', async () => {
    await saveTrip({ id: 1, region: 'Lisbon' }, [['Belém']]);
    says(
      'Answer: **Yes**, it is.\n\n* Carry a *bottle*: 2 * 1 litre.\n- 水も安全です。 <end_of_turn>',
    );
    const parts: string[] = [];
    const { responseText } = await ask('Is the water safe?', {
      tripId: '1',
      onAnswerPart: (text: string) => parts.push(text),
    });
    expect(responseText).toBe('Yes, it is.\n\nCarry a bottle: 2 * 1 litre.\n水も安全です。');
    expect(parts.length).toBeGreaterThan(8);
    const whole = [...parts, responseText as string];
    whole.forEach((text, i) => expect(text.startsWith(whole[i - 1] ?? '')).toBe(true));
    expect(asked[0].prompt).toMatch(/visiting: Lisbon\.[^]*Question: Is the water safe\?/);
  });

  test('no answer is said to be none', async () => {
    says('OK.');
    expect((await ask('Why?')).error).toMatch('Please try rephrasing your question.');
    pieces = null;
    const wait = new AbortController();
    const answer = ask('Why?', { signal: wait.signal });
    await clock.advance(0);
    wait.abort();
    expect(await answer).toEqual({ success: false, command: 'AnswerQuestion' });
  });

  test('the assistant tells of a day, and fixed sentences do when it can’t', async () => {
    await saveTrip({ id: 1, name: 'Rome' }, [['Forum']]);
    const tell = () =>
      executeCommandOffline({ command: 'WhereAreWeGoing', args: {} }, { language: 'de-DE' });
    says('Heute geht es zum Forum!');
    expect((await tell()).responseText).toBe('Heute geht es zum Forum!');
    expect(asked[0].prompt).toMatch(/Respond in de-DE\.[^]*"destinations":\[{"name":"Forum"}\]/);
    says('<eos>');
    expect((await tell()).responseText).toMatch('Auf dem Programm: Forum.');
  });

  test.each([
    [
      'take me to the Louvre',
      '{"command":"NavigateToDestination","args":{"name":"Louvre (Paris)","dayId":""}}',
      { command: 'DirectionsToDestination', args: { destination: 'Louvre' } },
    ],
    [
      'the third day in Rome',
      "Sure! {'command': 'show_day', args: {'name': 'Rome', 'dayId': '3',}}",
      { command: 'NavigateToUserDayItinerary', args: { region: 'Rome', dayId: '3' } },
    ],
    [
      'the thing, now',
      'command: WhereAreWeGoing, name: none',
      { command: 'WhereAreWeGoing', args: { day_reference: 'today' } },
    ],
  ])('%s: is understood from %s', async (said, answer, match) => {
    says(answer);
    expect(await matchCommandWithLlm(matchRequest(said))).toEqual({
      ...match,
      confidence: 0.85,
      originalText: said,
    });
  });

  test('what is clear by itself doesn’t wait for the assistant', async () => {
    await saveTrip({ id: 1, name: 'Rome' }, [['Forum']]);
    for (const said of ['what are we doing tomorrow', 'open my Rome trip', 'take me to the Forum'])
      expect((await matchCommandWithLlm(matchRequest(said))).command).toBe(
        matchRequest(said).command,
      );
    expect(asked).toEqual([]);
  });

  test('words decide when the assistant is late or says nothing of use', async () => {
    const byWords = { command: 'DirectionsToDestination', args: { destination: 'Prado' } };
    says('I cannot help.');
    expect(await matchCommandWithLlm(matchRequest('take me to the Prado'))).toMatchObject(byWords);
    pieces = null;
    const match = matchCommandWithLlm(matchRequest('take me to the Prado'));
    while (asked.length < 2) await clock.advance(0);
    await clock.advance(MATCH_TIMEOUT_MS);
    expect(await match).toMatchObject(byWords);
    // The next request doesn't wait for the one that was given up.
    says('{"command":"DestinationAudioGuide","args":{"name":"Prado"}}');
    expect((await matchCommandWithLlm(matchRequest('Prado, some facts'))).command).toBe(
      'DestinationAudioGuide',
    );
  });
});
