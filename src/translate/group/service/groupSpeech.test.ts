/*
 * Plays spoken turns through whole phones: a guide and a traveller share one group, words are fed
 * to the guide with hear, and letPass moves time on before the results are compared. The
 * traveller's messages show what was sent, the guide's state shows how the turn stands, and spoken
 * lists what was said aloud. Many listening calls are left running without an await, so that the
 * test can act in the middle of a turn.
 */
import { letPass, until } from '../protocol/group.testkit';
import { codeOf, leaveAll, phone } from './phones.testkit';

jest.mock('@/core/location/googlePlayServices', () => ({ googlePlayServices: async () => true }));

afterEach(leaveAll);

async function guideWithListener() {
  const guide = await phone();
  await guide.service.hostGroup('en');
  const mia = await phone();
  mia.service.joinGroup(codeOf(guide), 'de', 'Mia');
  await until(() => guide.state().participantCount === 1);
  return { guide, mia, said: () => mia.state().messages.map(({ originalText }) => originalText) };
}

test('what is said during a press goes out, or is handed over to be written on', async () => {
  const { guide, said } = await guideWithListener();
  const { service, state, hear } = guide;
  void service.startListening();
  await letPass(6);
  expect(state().turnState).toBe('listening');
  hear('Thank you');
  void service.stopListening();
  await letPass(5);
  expect([said(), state().turnState]).toEqual([['Thank you'], 'idle']);

  void service.startListening();
  await letPass(6);
  hear('Good evening');
  const draft = service.stopListeningToDraft();
  // A second stop while the first is still under way gets an empty draft, so the same words can't
  // be written down twice.
  expect(await service.stopListeningToDraft()).toBe('');
  await letPass(5);
  expect([await draft, said().length]).toEqual(['Good evening', 1]);

  void service.startListening();
  await letPass(6);
  // Nothing was heard during this press, so there is nothing to send and missedTurnAt is set.
  void service.stopListening();
  await letPass(5);
  expect(state()).toMatchObject({ turnState: 'idle', missedTurnAt: expect.any(Number) });
});

test('hands-free: every pause sends, also in another language, and nothing speaks in between', async () => {
  const { guide, mia, said } = await guideWithListener();
  const { service, state, hear } = guide;
  void service.toggleAutoListening();
  await letPass(6);
  hear('Thank you');
  await letPass(5);
  expect(said()).toEqual(['Thank you']);
  await mia.service.sendText('Ja');
  await letPass(5);
  expect(guide.spoken()).toEqual([]);
  hear('Good evening');
  // The words before the switch still go out as English, and those after it as German.
  service.setHostLanguage('de');
  await letPass(5);
  hear('Guten Abend');
  service.stopHandsFree();
  await letPass(5);
  expect(mia.state().messages.map((one) => [one.sourceLanguage, one.originalText])).toEqual([
    ['en', 'Thank you'],
    ['de', 'Ja'],
    ['en', 'Good evening'],
    ['de', 'Guten Abend'],
  ]);
  // Mia's 'Ja' was held back while the guide was listening, and is spoken once hands-free has
  // stopped.
  expect(guide.spoken()).toEqual(['Yes']);
  expect(state()).toMatchObject({ autoListening: false, turnState: 'idle', outgoing: [] });
});

test('who may not use the microphone is told so, and writes', async () => {
  const { guide } = await guideWithListener();
  guide.recogniser.allowed = false;
  jest.spyOn(console, 'error').mockImplementation();
  void guide.service.toggleAutoListening();
  await letPass(6);
  expect(guide.state()).toMatchObject({
    autoListening: false,
    turnState: 'idle',
    speechUnavailable: { handsFree: true, message: expect.stringMatching(/microphone/i) },
  });
});

test('nothing listens or speaks for a group that was left', async () => {
  const { guide, mia, said } = await guideWithListener();
  void guide.service.toggleAutoListening();
  await letPass(6);
  guide.hear('Thank you');
  // The group ends before the pause that would have sent the words, so they are dropped.
  guide.service.endGroup();
  await letPass(10);
  expect([said(), guide.isListening()]).toEqual([[], false]);
  expect(mia.state().connectionState).toBe('ended');
  expect(await mia.service.sendText('Danke')).toBe(false);
});
