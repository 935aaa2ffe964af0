/*
 * Plays the other person's button from press to release against a simulated recogniser, and checks
 * the turn state, the shown turn, the voice and the history. A press is followed by pieces of
 * speech, then by a release, a cancel or the end of the conversation. The difference matters:
 * release and end let the last words come, while cancel drops what is not translated yet.
 */
import { recogniserPhone } from '@/platform/hearing/systemRecogniser.node';
import { ownModels } from '@/hearing/recogniser/ownModels';
import { isListening } from '@/hearing/turns/speechService';
import {
  asked,
  haveAssistant,
  kept,
  onPhoneThatKnows,
  pass,
  shown,
  spoken,
} from './conversation.testkit';
import { liveTranslationService as live } from './liveTranslationService';

const state = live.getState;
onPhoneThatKnows({
  '駅はどこですか。': 'Where is the station?',
  '切符もください。': 'A ticket too, please.',
  ありがとう: 'Thank you',
});

/** The other person presses their button and says this, each piece some time after the one before. */
async function press(...said: string[]) {
  // Not awaited, since the promise ends when the phone listens, and that needs the time that
  // passes next. Without any pieces, the button is just held, and the test speaks for itself.
  void live.startListeningOther();
  await pass(600);
  for (const text of said) {
    recogniserPhone.say(text);
    // With two pieces the button is held for 600 + 2 × 17 000 = 34 600 ms, long enough for both to
    // be translated before the release.
    await pass(17_000);
  }
}

test('three pieces are translated while somebody still speaks, and heard as one', async () => {
  live.toggleTtsMuted();
  await press('駅はどこですか。', '切符もください。');
  expect(state().turnState).toBe('listening_other');
  expect(shown()).toEqual([
    '駅はどこですか。切符もください。 → Where is the station? A ticket too, please. (streaming)',
  ]);
  // Said 200 ms before the release, so these words are still on their way when the button goes up.
  // They must be in the one spoken sentence.
  recogniserPhone.say('ありがとう');
  await pass(200);
  // A set keeps the order in which states first appear and drops repeats, so the list below is the
  // path of the turn.
  const states = new Set<string>();
  const forget = live.onStateChange(({ turnState }) => states.add(turnState));
  live.stopListening();
  await pass(9000);
  forget();
  expect([...states]).toEqual(['listening_other', 'translating', 'speaking', 'idle']);
  expect(spoken()).toEqual(['en-US: Where is the station? A ticket too, please. Thank you']);
  // What was said just before is shown to the model.
  expect(asked[2]).toContain('A ticket too, please.');
});

test('who leaves in the middle of a translation hears nothing, and finds the whole turn later', async () => {
  live.toggleTtsMuted();
  await press();
  recogniserPhone.say('駅はどこですか。');
  await pass(200);
  live.stopListening();
  await pass(1500);
  live.endSession();
  expect(state()).toMatchObject({ isActive: false, turnState: 'idle' });
  live.startSession('de', 'en');
  // The new conversation begins muted. It is unmuted so that the silence below comes from having
  // left the turn, not from the muting.
  live.toggleTtsMuted();
  await pass(9000);
  expect([spoken(), shown(), await kept()]).toEqual([
    [],
    [],
    [['駅はどこですか。 → Where is the station? (done)']],
  ]);
});

test('who leaves while somebody speaks leaves no microphone on, and loses no word', async () => {
  await press('駅はどこですか。');
  recogniserPhone.say('ありがとう');
  await pass(130);
  // Ending stops the capture instead of cancelling it: the microphone is off within 10 ms, and the
  // words said 130 ms earlier still join the turn.
  live.endSession();
  await pass(10);
  expect(isListening()).toBe(false);
  await pass(9000);
  expect(await kept()).toEqual([
    ['駅はどこですか。ありがとう → Where is the station? Thank you (done)'],
  ]);
});

test('a cancelled turn keeps what is translated, and nothing follows', async () => {
  await press('駅はどこですか。');
  recogniserPhone.say('切符もください。');
  await pass(11_500);
  // By now the second piece is part of the original text but has no translation. The cancel fixes
  // the turn in that state, and it counts as done with the first translation alone.
  live.cancelListening();
  await pass(9000);
  expect(shown()).toEqual(['駅はどこですか。切符もください。 → Where is the station? (done)']);
  expect([state().turnState, isListening()]).toEqual(['idle', false]);
});

test('what can’t be translated stands as it was said, and is not spoken', async () => {
  live.toggleTtsMuted();
  // The phone does not know the second piece, so it stands untranslated in the translation. One
  // translated piece is enough for the turn to be done, and the voice leaves the other out.
  await press('駅はどこですか。', 'ほげほげ');
  live.stopListening();
  await pass(9000);
  expect(shown()).toEqual(['駅はどこですか。ほげほげ → Where is the station? ほげほげ (done)']);
  await press('ほげほげ');
  live.stopListening();
  await pass(9000);
  expect(shown()[1]).toBe('ほげほげ → ほげほげ (unavailable)');
  expect(spoken()).toEqual(['en-US: Where is the station?']);

  // Without an assistant the translation stays empty, unlike above, where the unknown words were
  // put in its place. The download is offered as well.
  await haveAssistant(null);
  await press('ありがとう');
  live.stopListening();
  await pass(9000);
  expect(shown()[2]).toBe('ありがとう →  (unavailable)');
  expect(state()).toMatchObject({ needsAssistantDownload: true, turnState: 'idle' });
});

test('a button that nobody is heard with says why', async () => {
  await press();
  live.stopListening();
  await pass(100);
  // The missed turn remembers how many turns there were, here 0, so that the note can go once
  // another is added.
  expect(state()).toMatchObject({ turnState: 'idle', missedTurn: { speaker: 'other', turns: 0 } });

  recogniserPhone.allowed = false;
  await press();
  expect(state()).toMatchObject({
    turnState: 'idle',
    missedTurn: undefined,
    listeningError: { message: expect.stringMatching(/^Allow the microphone/), isRefused: true },
  });

  // Allowed again, so that the next failure is about the language and not the permission. The new
  // press also clears the earlier error.
  recogniserPhone.allowed = true;
  jest.spyOn(ownModels, 'isSherpaSttReady').mockResolvedValue(false);
  live.setOtherLanguage('fr');
  await press();
  expect(state()).toMatchObject({
    turnState: 'idle',
    listeningError: undefined,
    speechUnavailable: { speaker: 'other', language: 'fr' },
  });
});
