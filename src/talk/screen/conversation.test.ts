/*
 * Tests the conversation as a whole, with real history, plans and records, while the microphone,
 * the recogniser and the screen are played by a script. Each test calls begin, acts as the
 * traveller through talk, and lets states, words and results arrive through become, hear, fail and
 * come. What the conversation asked of its surroundings is read from did, what it kept from turns
 * and text. The order of these calls matters, since a result belongs to the turn that was begun
 * before it.
 */
import { router } from 'expo-router';

import { signInSheet } from '@/account/signIn/openSignIn';
import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { clock } from '@/platform/clock/clock';
import { kv } from '@/platform/storage/kv';
import type { CommandMatch } from '@/records/voiceCommand';

import type { CommandResult } from '../commands/command.types';
import { createCommandHistory } from '../history/commandHistory';
import { createVoicePlanRunner } from '../plans/voicePlanRunner';
import { createVoicePlans } from '../plans/voicePlans';
import type {
  AudioCommandActions,
  AudioCommandState,
  TurnListener,
} from '../turn/audioCommand.types';
import { createCommandTurns } from '../turn/commandTurns';
import { createConversation } from './conversation';
import { createPlanRequests } from './planRequests';
import { createTurnRecords } from './turnRecords';

const push = jest.mocked(router.push);
const match: CommandMatch = { command: 'PlanTrip', args: { region: 'Iceland', no_of_days: 7 } };
const plan: CommandResult = {
  success: true,
  command: 'PlanTrip',
  planQuery: 'Plan 7 days in Iceland',
  matchResult: match,
};
const answer = { success: true, command: 'AnswerQuestion', responseText: 'In May.' } as const;

/** The conversation with everything around it in the hands of a script. */
function begin({ heard = {}, agrees = true }: { heard?: object; agrees?: boolean } = {}) {
  // Everything the conversation calls is noted here as one line of text, in the order of the
  // calls.
  const did: unknown[] = [];
  const doing =
    (name: string) =>
    (...values: unknown[]) =>
      void did.push([name, ...values].filter((value) => value !== undefined).join(' '));
  const actions = new Proxy({} as AudioCommandActions, {
    // Any action can be called without being listed: it is just noted. Only stopToText has to
    // answer, with an empty text unless the test gives what was heard, and it isn't noted.
    get: (_, name: string) =>
      name === 'stopToText' ? async () => ({ text: '', ...heard }) : doing(name),
  });
  let state: AudioCommandState = 'idle';
  let listener: TurnListener = {};
  // The real store of the turns stays, so come can put results into it; actions, state and
  // listening are replaced.
  const turns = {
    ...createCommandTurns(),
    actions,
    getState: () => state,
    listen: (given: TurnListener) => void (listener = given),
  };
  const history = createCommandHistory();
  const plans = createVoicePlans();
  const requests = createPlanRequests(plans, createVoicePlanRunner(plans));
  const talk = createConversation(turns, async () => createTurnRecords(history, requests), plans);
  // Does nothing until consent has been asked for; from then on it carries out the action that
  // waits for it.
  let agree = () => {};
  talk.use({
    requireConsent(action) {
      agree = action;
      return agrees;
    },
    focusField: doing('field'),
    awaitLatest: doing('await latest'),
    showLatest: (isSeen) => doing('latest')(isSeen ? 'slowly' : 'at once'),
  });
  // The state is set before the listener runs, so getState already gives the new one inside it.
  const become = (next: AudioCommandState) => listener.onStateChange?.((state = next));
  return {
    talk,
    plans,
    become,
    hear: (text: string) => listener.onPartialTranscript?.(text),
    fail: (error: string) => listener.onError?.(error),
    // Empties the notes as it returns them: each call gives only what happened since the last one.
    did: () => did.splice(0),
    agree: () => agree(),
    text: () => talk.store.state.text,
    turns: () => history.store.state.entries,
    // Plays the end of a turn in a fixed order: idle first, then the result in the store, then the
    // one listener that fits, and onResult for every result. Waiting at the end lets the records
    // be written before a test looks at them.
    async come(result: CommandResult): Promise<void> {
      become('idle');
      turns.store.setState({ lastResult: result });
      // The login is looked at before success, as such a result has failed too and would else end
      // as a plain error.
      if (result.needsLogin) listener.onLoginNeeded?.(result.signInReason, result);
      else if (result.success) listener.onCommandExecuted?.(result);
      else listener.onError?.(result.error ?? '', result);
      listener.onResult?.(result);
      await clock.advance(0);
    },
  };
}

beforeEach(async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  push.mockClear();
  // What one test stored would else be there for the next.
  await kv.removeMany(await kv.keys());
});

test('a typed turn is recorded as typed; it leaves the composer when it went well', async () => {
  const { talk, come, did, become, text, turns } = begin();
  talk.submit('When to go to Paris?');
  become('matching');
  // A second tap while it runs is none.
  talk.runExample('Find hotels');
  expect(did()).toEqual(['submitText When to go to Paris?', 'await latest']);
  await come({
    success: false,
    command: 'AnswerQuestion',
    error: 'Too slow',
    errorKind: 'timeout',
  });
  // After a failure the words stay, so they can be sent again without typing; the success below
  // clears them.
  expect(text()).toBe('When to go to Paris?');
  // The newest turn comes first in the history, here and in the tests below.
  expect(turns()[0]).toMatchObject({ success: false, errorKind: 'timeout' });
  await come(answer);
  expect(text()).toBe('');
  expect(turns()[0]).toMatchObject({ text: 'When to go to Paris?', answer: 'In May.' });
  expect(talk.store.state.isOpen).toBe(true);
});

test('what is said joins what was typed, to be sent or to be changed first', async () => {
  const heard = { text: 'in Kyoto', language: 'es-ES' };
  const { talk, did, become, hear, text } = begin({ heard });
  // One round of dictating: "Hotels " is typed, "in" arrives as a partial text, and the final "in
  // Kyoto" takes its place instead of being added to it. Only how the recording ends differs
  // between the rounds.
  const dictate = async (end: () => Promise<void>) => {
    talk.write('Hotels ');
    await talk.pressMic();
    become('listening');
    hear('in');
    expect(text()).toBe('Hotels in');
    await end();
    become('idle');
    expect(text()).toBe('Hotels in Kyoto');
  };
  // A second press on the microphone ends the recording and sends the text, together with the
  // language that was heard.
  await dictate(talk.pressMic);
  expect(did()).toEqual(['start', 'submitText Hotels in Kyoto [object Object]']);
  await dictate(talk.stopToEdit);
  // Who goes on to another screen finds the words again.
  await dictate(talk.stopListening);
  // Two recordings were started and nothing was sent: both ways of ending only leave the words in
  // the composer.
  expect(did()).toEqual(['start', 'start']);
  talk.submit('Hotels in Nara');
  talk.submit('Hotels in Nara');
  // The language that was heard goes with the next request, even if its words were changed, and is
  // then used up: the second submit carries none.
  expect(did()).toEqual(['submitText Hotels in Nara [object Object]', 'submitText Hotels in Nara']);
});

test('what was cancelled leaves no turn, and its late answer none either', async () => {
  const { talk, come, become, hear, fail, text, turns } = begin();
  talk.write('Hotels');
  await talk.pressMic();
  become('listening');
  hear('in Rome');
  talk.cancelRecording();
  // Only the dictated part is dropped; what was typed before the recording is back.
  expect(text()).toBe('Hotels');
  await come(answer);
  fail('The microphone is off');
  // Neither the answer nor the failure finds a turn that it belongs to. The error is still shown,
  // but not recorded.
  expect(turns()).toEqual([]);
  expect(talk.store.state.error).toBe('The microphone is off');
});

test('the last turn is carried out again as it was said, also after the microphone failed', async () => {
  const { talk, come, did, fail, turns } = begin();
  talk.submit('Paris?');
  await come({ ...answer, matchResult: { command: 'AnswerQuestion', args: {} } });
  await talk.pressMic();
  fail('The microphone is off');
  // Drops the notes so far, so that only the two reruns are compared below.
  did();
  talk.rerun(turns()[0]);
  await come({ ...answer });
  expect(turns().map(({ text }) => text)).toEqual(['Paris?', 'Paris?']);
  // By now this is the older of two turns, so its words are sent as a new request, while the
  // newest one was repeated with rerunLastCommand.
  talk.rerun(turns()[1]);
  expect(did()).toEqual(['await latest', 'rerunLastCommand', 'submitText Paris?']);
});

test('a request that needs an account asks for one, and can be made again', async () => {
  const { talk, come, turns } = begin();
  talk.submit('Edit my Japan trip');
  const needsLogin = { success: false, needsLogin: true, signInReason: 'modify_trip' };
  await come({ command: 'ModifyTrip', matchResult: match, ...needsLogin });
  // The match is kept with the failed turn, so the request is still known after the sign-in.
  expect(turns()[0]).toMatchObject({ needsLogin: true, matchResult: match, success: false });
  expect(signInSheet.state).toMatchObject({ open: true, request: { reason: 'modify_trip' } });
});

describe('a trip that is asked for', () => {
  const trip = { id: 7, type: 'trip', state: 'planned', no_of_days: 7, name: 'Iceland' };
  const ask = (app: ReturnType<typeof begin>): Promise<void> => {
    app.talk.submit('Plan 7 days in Iceland');
    return app.come(plan);
  };

  test('is planned and opened, and another one has to wait for it', async () => {
    let create = (_: readonly [number, object]) => {};
    // The answer of the backend is held back until create is called, so the first trip is still
    // being planned when the second is asked for.
    scriptBackend({ 'POST /trips': new Promise((done) => (create = done)) });
    const app = begin();
    app.talk.focus();
    await ask(app);
    await ask(app);
    expect(app.turns()).toHaveLength(2);
    // The second request is recorded as a turn of its own, with a reply that names the trip it has
    // to wait for.
    expect(app.turns()[0]).toMatchObject({ success: false });
    expect(app.turns()[0].reply?.text).toMatch(/^I’m still planning 7 days in Iceland/);
    // Status and body of the held answer. The id 7 in it makes the path /trip/7 that is opened and
    // kept in the row.
    create([201, trip]);
    await clock.advance(0);
    expect(push).toHaveBeenCalledWith('/trip/7');
    expect(app.plans.rows()).toMatchObject([{ phase: 'planned', href: '/trip/7' }]);
  });

  test('opens nothing while another screen is open, but is in sight on the way back', async () => {
    scriptBackend({ 'POST /trips': [201, trip] });
    const app = begin();
    app.talk.focus();
    // The trip is asked for after the screen was left, so its end finds no conversation in front.
    app.talk.blur();
    await ask(app);
    await clock.advance(1000);
    expect(push).not.toHaveBeenCalled();
    // Only what coming back causes should be left in the notes: the latest turn shown at once,
    // without slow scrolling.
    app.did();
    app.talk.focus();
    await clock.advance(1000);
    expect(app.did()).toEqual(['latest at once']);
  });

  test('waits for the consent of who has an account', async () => {
    const backend = scriptBackend({ 'POST /trips': [201, trip] });
    await session.signIn('a', { id: 1, anonymous: true });
    // requireConsent answers false and keeps the action, as if the sheet were open and nobody had
    // chosen yet.
    const app = begin({ agrees: false });
    await ask(app);
    // Coming back to the conversation doesn't end what still waits.
    await app.talk.resumePlans();
    await clock.advance(0);
    expect(app.plans.running()).toMatchObject({ phase: 'starting' });
    // A refusal ends the waiting plan with an error, and the backend was never asked to create a
    // trip.
    await app.talk.refuseConsent();
    expect(app.plans.rows()[0].error).toMatch(/^Not planned/);
    expect(backend.names()).not.toContain('POST /trips');
    // Refusing blocks nothing for later: the same request waits again and is planned once agreed
    // to. The refused row stays beside it, so the phases are searched and not compared one by one.
    await ask(app);
    app.agree();
    await clock.advance(0);
    expect(app.plans.rows().map(({ phase }) => phase)).toContain('planned');
  });
});
