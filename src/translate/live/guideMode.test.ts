/*
 * Plays a guide's speech into the fake recogniser, lets the fake clock run, and compares what was
 * shown, spoken and kept. guide() has to run before say(), because the microphone must be on to
 * hear anything. Waits are measured against two durations: half a sentence is held for 4000 ms,
 * and the fake assistant takes 1000 ms for each word it writes. Changing either one shifts the
 * moments at which the expectations hold.
 */
import { ownModels } from '@/hearing/recogniser/ownModels';
import { isListening } from '@/hearing/turns/speechService';
import { recogniserPhone } from '@/platform/hearing/systemRecogniser.node';
import * as screen from '@/platform/screen/keepAwake';
import {
  asked,
  halves,
  haveAssistant,
  kept,
  onPhoneThatKnows,
  pass,
  shown,
  spoken,
} from './conversation.testkit';
import { liveTranslationService as live } from './liveTranslationService';

const state = live.getState;
const TEMPLE = 'This temple is old. It was built twice.';
// The assistant throws for a text that has no entry, so the two halves need theirs, and so does
// their joined form with the space between them.
onPhoneThatKnows({
  この寺は: 'This temple',
  '古いです。二度建てられました。': 'It is old. It was built twice.',
  'この寺は 古いです。二度建てられました。': TEMPLE,
  'Watch your step': '足元に気をつけて',
  'Look up. Watch your step.': '上を見て。 足元に気をつけて。',
  '上を見て。 足元に気をつけて。': 'Look up. Watch your step.',
});

async function guide({ muted = false } = {}) {
  void live.toggleGuideMode();
  await pass(600);
  // Guide mode mutes the sound when it starts, so this toggle turns it on; without it spoken()
  // would stay empty.
  if (!muted) live.toggleTtsMuted();
}
async function say(text: string, then = 3000) {
  recogniserPhone.say(text);
  await pass(then);
}

// Makes the completeness review answer false for this text. The joined sentence isn't in the set,
// so it counts as complete and is translated without another hold.
halves.add('この寺は');

test('half a sentence waits for its end, however often the recogniser gives up', async () => {
  await guide();
  await say('この寺は');
  expect(shown()).toEqual(['この寺は →  (pending)']);
  const { length } = recogniserPhone.hearings;
  // The second half is said at most 3000 + 500 ms after the first was held, short of the 4000 ms
  // after which the first would go alone.
  await say({ error: 'no-speech' } as never, 500);
  await say('古いです。二度建てられました。', 2700);
  expect(recogniserPhone.hearings.length).toBeGreaterThan(length);
  // The first sentence is heard while the second is still being written.
  await pass(4500);
  // "This temple is old." is finished after 4 words, or 4000 ms, the whole text after 8, so here
  // one sentence is spoken and the turn still streams.
  expect([spoken(), shown()]).toEqual([
    ['en-US: This temple is old.'],
    [expect.stringMatching(/\(streaming\)$/)],
  ]);
  await pass(9000);
  expect(shown()).toEqual([`この寺は 古いです。二度建てられました。 → ${TEMPLE} (done)`]);
  expect(spoken()).toEqual(['en-US: This temple is old.', 'en-US: It was built twice.']);
  expect(state()).toMatchObject({ guideMode: true, turnState: 'listening_other' });
});

test('a translation that may still be replaced is heard once it is sure', async () => {
  await haveAssistant('nuvi');
  // The session began as en and ja; swapped, the other person speaks English and is translated
  // into Japanese.
  live.swapLanguages();
  await guide();
  await say('Look up. Watch your step.', 6500);
  expect([spoken(), shown()]).toEqual([[], [expect.stringContaining('上を見て。')]]);
  await pass(20_000);
  // Both sentences come as one utterance, since no partial text was voiced and the voice got the
  // whole translation at its end.
  expect(spoken()).toEqual(['ja-JP: 上を見て。 足元に気をつけて。']);
});

test('goes on through hours of silence, and ends when the recogniser only fails', async () => {
  const letSleep = jest.fn();
  jest.spyOn(screen, 'keepAwake').mockReturnValue(letSleep);
  await guide();
  await say('この寺は');
  for (let i = 0; i < 20; i++) await say({ error: 'no-speech' } as never, 1000);
  expect([state().guideMode, isListening(), letSleep.mock.calls]).toEqual([true, true, []]);
  for (let i = 0; i < 4; i++) await say({ error: 'audio' } as never, 1000);
  expect(state().guideMode).toBe(true);
  // Four audio errors in a row are survived and ten are not, while twenty times no-speech did no
  // harm.
  for (let i = 0; i < 6; i++) await say({ error: 'audio' } as never, 1000);
  // [[]] is one call without arguments: the screen may sleep again, and was released exactly once.
  expect([state().guideMode, isListening(), letSleep.mock.calls]).toEqual([false, false, [[]]]);
  expect(state().listeningError?.message).toMatch(/^The microphone couldn’t start/);
});

test('half a sentence without an end is translated alone, also after the guide was left', async () => {
  await guide();
  await say('この寺は', 10_000);
  expect(shown()).toEqual(['この寺は → This temple (done)']);
  await say('この寺は');
  live.endSession();
  await pass(9000);
  expect(isListening()).toBe(false);
  expect(await kept()).toEqual([Array(2).fill('この寺は → This temple (done)')]);
  // The second turn was translated after the floor was left, so it is written and kept but not
  // spoken.
  expect(spoken()).toEqual(['en-US: This temple']);
});

test('what was said before the languages changed is translated from its own', async () => {
  await guide();
  await say('この寺は');
  live.swapLanguages();
  await say('Watch your step', 9000);
  // Halves are joined only within one direction. These run ja to en and en to ja, so they stay two
  // turns.
  expect(shown()).toEqual([
    'この寺は → This temple (done)',
    'Watch your step → 足元に気をつけて (done)',
  ]);
  // The former turn serves as an example only for the same direction, so its translation must not
  // appear in this prompt.
  expect(asked[1]).not.toContain('This temple');
  expect(recogniserPhone.hearings.at(-1)?.locale).toBe('en-US');
});

test('a guide who is left at once never gets the microphone, and the sound is as before', async () => {
  live.toggleTtsMuted();
  recogniserPhone.hearings = [];
  void live.toggleGuideMode();
  expect(state()).toMatchObject({ guideMode: true, ttsMuted: true });
  // No time passes between the toggle and this, so the guide is left while listening is still
  // being started.
  live.pause();
  await pass(3000);
  expect(recogniserPhone.hearings).toEqual([]);
  expect(state()).toMatchObject({ guideMode: false, ttsMuted: false, turnState: 'idle' });
});

test('a phone that can’t listen ends the guide and says why', async () => {
  recogniserPhone.allowed = false;
  await guide({ muted: true });
  expect(state()).toMatchObject({
    guideMode: false,
    turnState: 'idle',
    listeningError: { speaker: 'other', message: expect.stringMatching(/^Allow the microphone/) },
  });
  recogniserPhone.allowed = true;
  jest.spyOn(ownModels, 'isSherpaSttReady').mockResolvedValue(false);
  // The phone has packs for English, Japanese and German; with the own model not ready either,
  // nothing hears French.
  live.setOtherLanguage('fr');
  await guide({ muted: true });
  expect(state()).toMatchObject({
    guideMode: false,
    speechUnavailable: { speaker: 'other', language: 'fr' },
  });
});

test('without an assistant the guide is still written down', async () => {
  await haveAssistant(null);
  await guide();
  await say('この寺は', 4000);
  expect(shown()).toEqual(['この寺は →  (unavailable)']);
  expect(state()).toMatchObject({ guideMode: true, needsAssistantDownload: true });
});
