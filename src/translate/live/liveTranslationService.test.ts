/*
 * Drives the live translation service as the screen would, with the clock moved on by hand, and
 * reads three things back: what is shown, what was spoken and what the history kept. Texts go in
 * without being waited for, so a test can stop in the middle of a translation, then end, pause,
 * switch or sign out, and see where the late result lands. The phone knows two sentences, and the
 * expected lines are built from them.
 */
import { session } from '@/core/session/session';
import { translationHistoryService } from '../kept/translationHistoryService';
import { haveAssistant, kept, onPhoneThatKnows, pass, shown, spoken } from './conversation.testkit';
import { liveTranslationService as live } from './liveTranslationService';

const state = live.getState;
const HELLO = 'Hello → こんにちは (done)';
const FISH = 'Is this fish? → これは 魚 ですか (done)';
onPhoneThatKnows({ Hello: 'こんにちは', 'Is this fish?': 'これは 魚 ですか' });

/**
 * The promise ends after the text was translated and heard. It is not awaited, because the tests
 * look at what happens before that.
 */
const write = (text: string) => void live.submitTypedText(text, 'user');

test('what was written is shown while it is translated, and heard unless it is muted', async () => {
  // Blank text is trimmed to nothing and refused. Of the two equal texts that follow, the second
  // comes 0 ms after the first, below the limit of 2000 ms, so one turn is expected.
  write('  ');
  write('Is this fish?');
  write('Is this fish?');
  await pass(1500);
  expect([shown(), state().turnState]).toEqual([
    ['Is this fish? → これは (pending)'],
    'translating',
  ]);
  await pass(5000);
  expect([shown(), state().turnState, spoken()]).toEqual([[FISH], 'idle', []]);

  const alert = jest.fn();
  const takeBack = [live.setSilentModeCheck(() => true), live.setSilentModeAlert(alert)];
  // A conversation begins muted, so this toggle turns the voice on. What keeps "Hello" unheard is
  // the silent mode, which gives the one alert instead.
  live.toggleTtsMuted();
  write('Hello');
  await pass(5000);
  takeBack.forEach((take) => take());
  // Both functions were taken back just before, so the phone no longer counts as silent and this
  // text is heard.
  write('Is this fish?');
  await pass(5000);
  expect(alert).toHaveBeenCalledTimes(1);
  expect(spoken()).toEqual(['ja-JP: これは 魚 ですか']);
  expect(live.getConversationText()).toContain('You: Hello\n→ こんにちは\n\nYou: Is this fish?');
});

test('a text belongs to the conversation in which it was written, whichever is open', async () => {
  write('Is this fish?');
  await pass(1500);
  // Starting anew ends the first conversation without dropping its work. Its turn is finished out
  // of sight and kept, while the new one shows only its own text.
  live.startSession('en', 'de');
  write('Hello');
  await pass(9000);
  expect(shown()).toEqual([HELLO]);
  expect(await kept()).toEqual([[FISH]]);
});

test('a conversation from the history goes on, and the one that was open is kept', async () => {
  write('Hello');
  await pass(5000);
  live.endSession();
  await pass(0);
  const [{ items }] = await translationHistoryService.getLiveHistory();

  live.startSession('en', 'de');
  write('Is this fish?');
  await pass(5000);
  // The id differs from the open one, so the conversation is taken from those known since the
  // start. The languages come from the kept entry, which is why "ja" returns after "de".
  live.loadFromHistory(items[0]);
  expect([shown(), state().otherLanguage]).toEqual([[HELLO], 'ja']);
  write('Is this fish?');
  await pass(5000);
  // It was tapped again, while it is open.
  live.loadFromHistory(items[0]);
  expect(shown()).toEqual([HELLO, FISH]);
  live.endSession();
  await pass(0);
  // The first conversation has one entry, with both turns, although it was ended twice. It stands
  // before the other, which began later but was ended earlier.
  expect(await kept()).toEqual([[HELLO, FISH], [FISH]]);
});

test('a conversation that is opened again at once still gets its last translation', async () => {
  write('Hello');
  await pass(5000);
  write('Is this fish?');
  await pass(1500);
  live.endSession();
  await pass(0);
  const [{ items }] = await translationHistoryService.getLiveHistory();
  live.startSession('en', 'de');
  // The kept entry was written while the second turn was unfinished. Opening it must find the same
  // object that still translates, or the result would reach a conversation that is not shown.
  live.loadFromHistory(items[0]);
  await pass(5000);
  expect(shown()).toEqual([HELLO, FISH]);
});

test('a conversation that nobody looks at is kept as it is, and goes on', async () => {
  write('Hello');
  await pass(5000);
  live.pause();
  await pass(0);
  expect(await kept()).toEqual([[HELLO]]);
  await translationHistoryService.clearLiveHistory();
  // Nothing was said since the last pause, so this one must not write the cleared conversation
  // back.
  live.pause();
  await pass(0);
  expect(await kept()).toEqual([]);
  write('Is this fish?');
  await pass(1500);
  // The phone may end the app before the rest is there.
  live.pause();
  await pass(0);
  // The kept copy calls the unfinished turn unavailable and leaves out its partial translation,
  // while the screen still shows it as pending. The work goes on, and the later end replaces this
  // copy with the whole turn.
  expect(await kept()).toEqual([[HELLO, 'Is this fish? →  (unavailable)']]);
  expect(shown()).toEqual([HELLO, 'Is this fish? → これは (pending)']);
  await pass(5000);
  live.endSession();
  await pass(0);
  expect(await kept()).toEqual([[HELLO, FISH]]);
});

test('late work brings nothing back that was cleared, nor to somebody else’s phone', async () => {
  write('Hello');
  await pass(5000);
  write('Is this fish?');
  await pass(1500);
  live.endSession();
  await pass(0);
  // The second turn is still being translated here. Its result must not write the cleared
  // conversation anew.
  await translationHistoryService.clearLiveHistory();
  await pass(9000);
  expect(await kept()).toEqual([]);

  live.startSession('en', 'ja');
  write('Hello');
  await pass(5000);
  write('Is this fish?');
  await pass(1500);
  await session.signOut();
  // Signing out empties the state at once, and the time that passes afterwards shows that the
  // running translation fills neither the screen nor the history.
  expect(state()).toMatchObject({ isActive: false, turns: [], turnState: 'idle' });
  await pass(9000);
  expect([shown(), await kept()]).toEqual([[], []]);
});

test('the languages of last time count until something was said', async () => {
  live.endSession();
  live.ensureSession();
  live.offerLanguages('de', 'ja');
  expect(state()).toMatchObject({ userLanguage: 'de', otherLanguage: 'ja', ttsMuted: true });
  write('Hello');
  // The text was just submitted, so its turn or the busy state refuses the offer. By the second
  // offer the state is idle again, and the turn in the list is what refuses it.
  live.offerLanguages('fr', 'es');
  await pass(5000);
  live.offerLanguages('fr', 'es');
  expect(state()).toMatchObject({ userLanguage: 'de', otherLanguage: 'ja' });
});

test('with the assistant there, nothing that waits its turn is called unavailable', async () => {
  await haveAssistant(null);
  write('Hello');
  write('Is this fish?');
  await pass(5000);
  await haveAssistant('dessa');
  // No time passes after the assistant came. The second turn has to wait for the first, yet both
  // must already have gone from unavailable to pending.
  expect(shown()).toEqual(['Hello →  (pending)', 'Is this fish? →  (pending)']);
});

test('without an assistant its download is offered once, and what was said waits for it', async () => {
  await haveAssistant(null);
  write('Hello');
  await pass(5000);
  expect(state()).toMatchObject({ turnState: 'idle', needsAssistantDownload: true });
  expect(shown()).toEqual(['Hello →  (unavailable)']);
  await haveAssistant('dessa');
  await pass(5000);
  expect(state().needsAssistantDownload).toBeUndefined();
  expect(shown()).toEqual([HELLO]);

  await haveAssistant(null);
  write('Is this fish?');
  await pass(5000);
  // Ending takes the download offer off the screen, but the turn still waits. When the assistant
  // comes, closed conversations are worked through too, so the kept entry gets its translation.
  live.endSession();
  expect(state().needsAssistantDownload).toBeUndefined();
  await haveAssistant('dessa');
  await pass(9000);
  expect(await kept()).toEqual([[HELLO, FISH]]);
});
