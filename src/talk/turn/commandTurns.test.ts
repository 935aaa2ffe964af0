import { router } from 'expo-router';

import { unloadModel } from '@/assistant/loadedModel';
import { modelManager } from '@/assistant/modelManager';
import { modelStore } from '@/assistant/modelState';
import { setTimeZone } from '@/core/tools/timeZone.testkit';
import { clientTexts } from '@/core/client/clientTexts';
import { scriptBackend } from '@/core/client/scriptedBackend';
import { clock } from '@/platform/clock/clock';
import { languageModel } from '@/platform/languageModel/languageModel';
import { setNetwork } from '@/platform/network/network.node';
import { recogniserPhone } from '@/platform/hearing/systemRecogniser.node';
import { utterances } from '@/platform/speaking/systemVoice.node';
import { microphone, spokenSound } from '@/platform/hearing/voiceCapture.node';
import { ownModels } from '@/hearing/recogniser/ownModels';
import { tripCache } from '@/trips/copies/tripCache';

import { saveTrip } from '../offline/savedTrips.testkit';
import type { TurnSettings } from './audioCommand.types';
import { audioCommandService } from './audioCommandService';
import { createCommandTurns } from './commandTurns';

jest.mock('@/core/location/googlePlayServices', () => ({ googlePlayServices: async () => true }));

const push = jest.mocked(router.push);
const MATCH = 'POST /audio_commands/match';
const question = { command: 'AnswerQuestion', args: { query: 'How old is it?' } };

/** A screen that writes down what it is told. */
function screen(settings: TurnSettings = {}) {
  // One list for all the listeners, so a test also checks the order of what was told and that
  // nothing else was.
  const told: string[] = [];
  const turns = createCommandTurns();
  turns.use({ userId: '7', language: 'en-US', ...settings });
  turns.listen({
    onCommandExecuted: ({ command, success }) =>
      told.push(`${success ? 'done' : 'failed'} ${command}`),
    onError: (message, result) => told.push(`error ${result?.errorKind ?? ''}: ${message}`),
    onLoginNeeded: (reason) => told.push(`sign in: ${reason}`),
    onTripSelectionNeeded: (trips) => told.push(`which of ${trips.map(({ id }) => id)}`),
    onDestinationSelectionNeeded: (places) =>
      told.push(`which of ${places.map(({ name }) => name)}`),
    onSpeechOfflineUnavailable: ({ message }) => told.push(`unheard: ${message}`),
  });
  // The view is handed out as a function, since a test reads it several times during one turn.
  return { ...turns.actions, view: turns.store.getState, told };
}

let states: string[];
let forget: () => void;
const spoken = () => utterances.map(({ text }) => text);

beforeEach(() => {
  jest.spyOn(console, 'log').mockImplementation();
  jest.spyOn(console, 'warn').mockImplementation();
  setNetwork({ connected: true, reachable: true });
  Object.assign(recogniserPhone, { allowed: true, hearings: [] });
  utterances.length = 0;
  push.mockClear();
  states = [];
  forget = audioCommandService.onStateChange((state) => states.push(state));
});
afterEach(async () => {
  // Unsubscribing comes first, so the cancel below isn't written down as a state. The clock then
  // runs on to let pending timers finish before the saved trips are cleared.
  forget();
  audioCommandService.cancel();
  await clock.advance(1000);
  await tripCache.clearAll();
  jest.restoreAllMocks();
});

test('saved English notes on a place are read by an English voice', async () => {
  setNetwork({ connected: false, reachable: false });
  const notes = 'Start at the gate, and climb to the roof.';
  await saveTrip({ id: 1, name: 'Lisbonne' }, [[{ id: 12, name: 'Belém' }]], {
    details: new Map([[12, { ways_explore: notes }]]),
  });
  const { submitText } = screen({ language: 'fr-FR' });
  await submitText('Raconte-moi Belém', { language: 'fr-FR' });
  await clock.advance(1000);
  // The request was French, yet the notes are spoken as they were saved, so the voice follows the
  // language of the text and not that of the question.
  expect(utterances).toMatchObject([{ text: notes, language: 'en-US' }]);
});

test('a typed question is answered, shown and spoken', async () => {
  const { calls } = scriptBackend({
    [MATCH]: [200, question],
    'POST /audio_commands/answer': [200, { answer: 'Two thousand years.' }],
  });
  const { submitText, view, told } = screen();
  // The language given with the text wins over the "en-US" of the settings: the backend is asked
  // in "de" and the voice speaks "de-DE".
  await submitText(' How old is it? ', { language: 'de-DE' });
  await clock.advance(10);
  expect(states).toEqual(['matching', 'executing', 'idle']);
  // The first call was the match, so the second is the one for the answer.
  expect(calls[1].body).toMatchObject({ language: 'de' });
  expect(utterances).toMatchObject([{ text: 'Two thousand years.', language: 'de-DE' }]);
  expect([told, view().isSpeakingAnswer, view().routingMode]).toEqual([
    ['done AnswerQuestion'],
    true,
    'online',
  ]);
  // Ten milliseconds in, the voice was still speaking; after 400 more it has come to its end.
  await clock.advance(400);
  expect(view().isSpeakingAnswer).toBe(false);
});

test('whoever may need help sees whom to call before there is an answer, and without one', async () => {
  setTimeZone('Europe/Lisbon');
  // The backend takes two seconds and then fails, which leaves time to look at the view before
  // there is any outcome.
  scriptBackend({ [MATCH]: clock.wait(2000).then(() => [500] as const) });
  const { submitText, view } = screen();
  // Not awaited, since the request can't end until the clock is advanced below.
  const asked = submitText('I feel uneasy in this street');
  await clock.advance(600);
  const numbers = expect.stringMatching(/Portugal.* 112/);
  // An empty answer part means that an answer has begun without a word yet. The numbers fit the
  // time zone set above: Lisbon gives Portugal and 112.
  expect(view()).toMatchObject({ answerPart: '', whomToCall: numbers });
  await clock.advance(2000);
  await asked;
  // The failed request still ends in a result, and that keeps the numbers on the screen.
  expect(view()).toMatchObject({ answerPart: null, lastResult: { whomToCall: numbers } });
});

test('a spoken request is shown as it is heard, and carried out', async () => {
  scriptBackend({
    [MATCH]: [200, { command: 'NavigateToUserTripPreferenceOverview', args: { region: 'Rome' } }],
    'GET /audio_commands/search_trips': [200, { count: 1, trips: [{ id: 5, name: 'Rome' }] }],
  });
  const { start, stop, view, told } = screen();
  await start();
  recogniserPhone.say('open my Rome trip');
  // The recogniser lets its words out over time, so after 300 milliseconds the view has two of the
  // five.
  await clock.advance(300);
  expect(view().partialText).toBe('open my');
  // The stop waits for the last words, and these need the clock to go on, so both run together.
  await Promise.all([stop(), clock.advance(1000)]);
  expect(view().partialText).toBe('open my Rome trip');
  // The search found a single trip, which is opened without asking which one was meant.
  expect(push).toHaveBeenCalledWith('/user-trip/5');
  expect(states).toEqual(['listening', 'transcribing', 'matching', 'executing', 'idle']);
  expect(told).toEqual(['done NavigateToUserTripPreferenceOverview']);
});

test('what can’t be heard says why, and the next turn can begin', async () => {
  const { start, stop, told } = screen();
  recogniserPhone.allowed = false;
  await start();
  // Without permission the turn ends before listening begins, so no state is passed at all.
  expect(states).toEqual([]);
  recogniserPhone.allowed = true;
  await start();
  // Nothing was said, so this stop ends in the error state, from which the next start is allowed.
  await stop();
  await start();
  // A second start while listening is refused by the service and leaves the running turn as it is.
  await expect(audioCommandService.startListening()).rejects.toThrow('state: listening');
  // An error in the middle of listening breaks the turn off, which leads to idle and not to error.
  recogniserPhone.say({ error: 'network' });
  await clock.advance(1000);
  expect(states).toEqual(['listening', 'transcribing', 'error', 'listening', 'idle']);
  expect(told).toEqual([
    expect.stringContaining('Allow the microphone'),
    'error : Could not understand audio',
    'unheard: Voice for English needs internet on this phone.',
  ]);
});

test('a microphone that stays out of reach doesn’t go off without a word', async () => {
  jest.spyOn(console, 'error').mockImplementation();
  const { start, told } = screen();
  await start();
  // Three failures half a second apart. By the end of them the turn has gone back to idle, and the
  // traveller has been told once, not three times.
  for (let i = 0; i < 3; i++) {
    recogniserPhone.say({ error: 'audio-capture' });
    await clock.advance(500);
  }
  expect(states).toEqual(['listening', 'idle']);
  expect(told).toEqual(['error : Failed to start listening']);
});

test('words in another language than the chosen one are answered in theirs', async () => {
  setNetwork({ connected: false });
  await saveTrip({ id: 3, name: 'Rome' }, [['Pantheon']]);
  jest.spyOn(ownModels, 'isSherpaSttReady').mockResolvedValue(true);
  jest.spyOn(ownModels, 'initSherpaStt').mockResolvedValue(true);
  // What comes out when French is transcribed as English. The detector below hears the French and
  // brings its own text, which has to replace this one.
  jest.spyOn(ownModels, 'transcribeClip').mockResolvedValue('who along new dumb ah');
  jest.spyOn(ownModels, 'whisperDetectorReady').mockResolvedValue(true);
  jest
    .spyOn(ownModels, 'detectSpokenLanguage')
    .mockResolvedValue({ language: 'fr', text: 'Où allons-nous aujourd’hui ?' });
  microphone.sounds = [spokenSound, spokenSound];
  const { start, stop, view, told } = screen();
  await start();
  await clock.advance(5000);
  await stop();
  await clock.advance(10);
  // The corrected words are shown and carried out. With no network and no assistant on the phone,
  // keywords have to be enough to understand them.
  expect(view()).toMatchObject({
    partialText: 'Où allons-nous aujourd’hui ?',
    languageCorrection: { code: 'fr' },
    routingMode: 'offline_keyword',
    offlineReason: 'no_network',
  });
  // The place comes from the trip saved above, and the answer is spoken in French although English
  // was chosen.
  expect(told).toEqual(['done WhereAreWeGoing']);
  expect(utterances).toMatchObject([
    { text: expect.stringContaining('Pantheon'), language: 'fr-FR' },
  ]);
});

// A backend that can't be reached in time is replaced by the saved trip, with a weak signal as the
// reason. One that does reply, even with 429 or 503, has its failure told instead.
test.each<[string, Parameters<typeof scriptBackend>[0], string[]]>([
  ['lost', { [MATCH]: 'lost' }, ['done WhereAreWeGoing', 'weak_signal']],
  ['too late', { [MATCH]: new Promise(() => {}) }, ['done WhereAreWeGoing', 'weak_signal']],
  [
    'busy',
    { [MATCH]: [429, { error: 'Ask again in a minute' }] },
    ['error busy: Ask again in a minute'],
  ],
  ['broken', { [MATCH]: [503] }, ['error server: ' + clientTexts.t('common.backend_failed')]],
])('the backend is %s', async (_, answers, wanted) => {
  await saveTrip({ id: 3, name: 'Rome' }, [['Pantheon']]);
  scriptBackend(answers);
  const { submitText, view, told } = screen({ muted: true });
  const asked = submitText('Where are we going today?');
  // The short step lets the request get under way; the ten seconds then outlast the wait for a
  // backend that doesn't reply.
  await clock.advance(10);
  await clock.advance(10_000);
  await asked;
  // A reason that isn't set is filtered out, so the cases that end in an error have a single
  // entry.
  expect([...told, view().offlineReason].filter(Boolean)).toEqual(wanted);
  // Two entries mean that the request was carried out offline and ended idle; one means an error.
  expect(audioCommandService.getState()).toBe(wanted.length > 1 ? 'idle' : 'error');
});

test('a connected phone that reaches nobody doesn’t keep the traveller waiting', async () => {
  setNetwork({ reachable: false });
  const { submitText, told } = screen();
  const asked = submitText('Find a hotel near the Colosseum');
  // Ten milliseconds are enough: the request must be given up at once and not run into a time
  // limit.
  await clock.advance(10);
  await asked;
  expect(told).toEqual([expect.stringContaining('error offline: The connection is too weak')]);
});

test.each(['listening', 'transcribing', 'matching', 'executing'])(
  'a request that is cancelled while %s leaves the next one alone',
  async (step) => {
    // Holds back the reply of the first request until the second is under way.
    let release = () => {};
    const held = new Promise<void>((done) => (release = done));
    const late = (reply: unknown) => held.then(() => [200, reply] as const);
    // Replies are used up in order. In the stage under test the first one is late and the next
    // comes at once, so the second request isn't held up by the first.
    scriptBackend({
      [MATCH]: [step === 'matching' ? late(question) : [200, question], [200, question]],
      'POST /audio_commands/answer': [
        ...(step === 'executing' ? [late({ answer: 'Late.' })] : []),
        [200, { answer: 'New.' }],
      ],
    });
    const { start, stop, cancel, submitText, view, told } = screen();
    await start();
    recogniserPhone.say('how old is it');
    await clock.advance(200);
    // For "listening" the turn is cancelled without having been stopped, and Promise.all below
    // takes the null as it is.
    const stopped = step === 'listening' ? null : stop();
    // No time passes for "transcribing", as the recogniser would otherwise finish and the request
    // move on.
    if (step !== 'transcribing') await clock.advance(50);
    expect(states.at(-1)).toBe(step);
    cancel();
    expect(view()).toMatchObject({ partialText: '', lastResult: null });

    const next = submitText('And how high?');
    // Let go only now, so the old reply arrives in the middle of the new request, where it could
    // do harm.
    release();
    await Promise.all([stopped, next]);
    await clock.advance(10);
    // Counted from the idle that the cancel wrote: a state set by the old request would show up
    // among these four.
    expect(states.slice(states.indexOf('idle'))).toEqual(['idle', 'matching', 'executing', 'idle']);
    expect([told, spoken()]).toEqual([['done AnswerQuestion'], ['New.']]);
  },
);

describe('what was meant is chosen', () => {
  const trips = [{ id: 1 }, { id: 2 }];
  const place = { id: 8, name: 'Pantheon', audio_guide_text: 'A temple.' };
  // The match stays the same for every request, while the answers of the search are given out one
  // after another.
  const offer = (command: string, args: object, path: string, ...answers: object[]) =>
    scriptBackend({
      [MATCH]: [200, { command, args }],
      [`GET /audio_commands/${path}`]: answers.map((answer) => [200, answer]),
    });

  test('a trip, for "where are we going"', async () => {
    const several = { trips, trips_count: 2 };
    const { calls } = offer(
      'WhereAreWeGoing',
      { day_reference: 'tomorrow' },
      'where_are_we_going',
      several,
      { summary: 'To the sea.' },
    );
    const { submitText, selectTrip, told } = screen();
    await submitText('Where are we going tomorrow?');
    await selectTrip('2');
    await clock.advance(10);
    // The calls are the match, the search that found two trips, and this one. The request wasn't
    // matched again, and its "tomorrow" is kept beside the chosen trip.
    expect(calls[2].url.search).toMatch(/day_reference=tomorrow.*trip_id=2/);
    expect([told, spoken()]).toEqual([['which of 1,2', 'done WhereAreWeGoing'], ['To the sea.']]);
    // Nobody is asked again a moment later.
    await submitText('Where are we going tomorrow?');
    // The choice is remembered: the same question now goes out with trip 2 from the start.
    expect(calls.at(-1)!.url.search).toMatch(/trip_id=2/);
  });

  test('a trip, for one of its days', async () => {
    offer(
      'NavigateToUserDayItinerary',
      { dayId: 3 },
      'search_day_itinerary',
      { trips, trips_count: 2 },
      { day_itinerary: { id: 30, trip_id: 2 } },
    );
    const { submitText, selectTrip, view } = screen();
    await submitText('Show day 3');
    await selectTrip('2');
    // The second search turns day 3 of trip 2 into the itinerary with id 30, and its screen is the
    // one opened.
    expect(push).toHaveBeenCalledWith('/day/30?tripId=2&tripType=user_trip&userId=7');
    // An opened screen says enough, so choosing leaves no result to show.
    expect(view().lastResult).toBeNull();
  });

  // The same place is chosen each time, and what was asked decides the outcome. The guide is read
  // although answers aren't spoken by themselves here, because hearing it was the request. The
  // place has no location, so directions are refused, and it can't be opened either.
  test.each<[string, string[], string[]]>([
    ['DestinationAudioGuide', ['done DestinationAudioGuide'], ['A temple.']],
    ['DirectionsToDestination', ['error : No location is known for that place yet'], []],
    ['NavigateToDestination', ['error : Destination cannot be opened'], []],
  ])('a place, for %s', async (command, wanted, heard) => {
    offer(command, { destination: 'Pantheon' }, 'search_destinations', {
      count: 2,
      destinations: [{ id: 9, name: 'Panteón' }, place],
    });
    const { submitText, selectDestination, told } = screen({ autoPlayAnswers: false });
    await submitText('The Pantheon');
    // The key is made from the id, so it picks the second of the two places offered.
    await selectDestination('d:8');
    await clock.advance(10);
    expect([told, spoken()]).toEqual([['which of Panteón,Pantheon', ...wanted], heard]);
  });
});

describe('the phone’s assistant', () => {
  /** An engine that writes what the test dictates, and understands everything as a question. */
  let write: (piece: string) => void;
  // Completes the answer with what was written so far; stopping the engine does the same.
  let end: () => void;
  // Long enough for the request to be understood and for the writing, or the voice, to begin.
  const begun = () => clock.advance(20);

  beforeEach(async () => {
    await modelManager.initialize();
    modelStore.setState({ activeModel: 'dessa', dessaState: 'ready' });
    jest.spyOn(languageModel, 'load').mockResolvedValue({
      complete: ({ schema, onToken }) =>
        new Promise((done) => {
          let text = '';
          // A call with a schema is the one that understands the request and is answered at once.
          // The call without one writes the answer, which the test dictates.
          if (schema) return done(JSON.stringify({ command: 'AnswerQuestion' }));
          write = (piece) => {
            text += piece;
            onToken?.(piece);
          };
          end = () => done(text);
        }),
      stop: async () => end(),
      release: async () => {},
    });
    setNetwork({ connected: false });
  });
  afterEach(async () => {
    // The loaded engine outlives a request, so it is let go here; the next test then loads its
    // own.
    await unloadModel();
    modelStore.setState({ activeModel: 'none', dessaState: 'missing' });
  });

  test('is heard from its first sentence on, and once', async () => {
    const { submitText, view, told } = screen();
    const asked = submitText('Why do cats purr?');
    await begun();
    // Ends in the middle of a word. The view holds "th" back and drops the asterisks, and the
    // voice gets the first sentence alone, because the second has no end yet.
    write('They are **content**. Or th');
    await begun();
    expect([view().answerPart, spoken(), told]).toEqual([
      'They are content. Or',
      ['They are content.'],
      [],
    ]);
    write('ey heal.');
    end();
    await asked;
    await clock.advance(1000);
    // The finished answer isn't read again as a whole: only the sentence that was still missing
    // follows.
    expect(spoken()).toEqual(['They are content.', 'Or they heal.']);
    expect([told, view().answerPart, view().isSpeakingAnswer]).toEqual([
      ['done AnswerQuestion'],
      null,
      false,
    ]);
    expect(view().routingMode).toBe('offline_ai');
  });

  test.each(['stopSpeaking', 'cancel'] as const)('is not heard after %s', async (how) => {
    const turn = screen();
    const asked = turn.submitText('Why do cats purr?');
    await begun();
    // The first sentence is complete and already with the voice; what comes after the stop must
    // not follow it.
    write('They are content. Or so');
    await begun();
    void turn[how]();
    write(' we think. Nobody knows.');
    end();
    await asked;
    await clock.advance(1000);
    expect(spoken()).toEqual(['They are content.']);
    // Stopping the voice leaves the request to finish and be told, while a cancelled one tells
    // nobody.
    expect(turn.told).toEqual(how === 'cancel' ? [] : ['done AnswerQuestion']);
  });

  test.each([{ muted: true }, { isSilent: true }])(
    'is only shown with %j, until it is asked for',
    async (quiet) => {
      const { submitText, replayAnswer } = screen(quiet);
      const asked = submitText('Why do cats purr?');
      await begun();
      write('They are content. Or so we think.');
      end();
      await asked;
      await clock.advance(1000);
      expect(spoken()).toEqual([]);
      // Asking for the answer overrides both quiet settings, and the whole text is then spoken in
      // one piece.
      replayAnswer();
      await clock.advance(10);
      expect(spoken()).toEqual(['They are content. Or so we think.']);
    },
  );
});
