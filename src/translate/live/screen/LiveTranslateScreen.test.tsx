/*
 * Renders the live screen inside a router with a dialog host and checks what a person finds there:
 * hints, drafts, the tutorial, waiting and failed translations, offline advice and the offer of an
 * assistant. open renders the screen, press finds a button by its accessible name, and pass moves
 * the app's own clock. Several tests put a state straight into liveState, modelStore or the
 * network instead of acting it out.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { Stack } from 'expo-router';
import { renderRouter } from 'expo-router/testing-library';

import { modelStore } from '@/assistant/modelState';
import { hideAssistants, showAssistants } from '@/assistant/sheet/openAssistants';
import { standInAssistant } from '@/assistant/standInAssistant.testkit';
import { seenTutorials } from '@/core/tutorials/seenTutorials';
import { tutorialState } from '@/core/tutorials/tutorialState';
import { DialogHost } from '@/core/ui/dialog';
import { clock } from '@/platform/clock/clock';
import { setNetwork } from '@/platform/network/network.node';

import { liveState } from '../liveState';
import { LiveTranslateScreen } from './LiveTranslateScreen';
import { liveTutorial } from './liveTutorial';
import { seededTurns } from './seededTurns';

// Babel hoists jest.mock above the imports, so the modules of the screen already get this answer
// when they load.
jest.mock('@/core/location/googlePlayServices', () => ({ googlePlayServices: async () => true }));

/**
 * Wrapped in act, so that the updates set off by the clock are applied before the next assertion.
 */
const pass = (ms: number) => act(() => clock.advance(ms));

async function open(props: Parameters<typeof LiveTranslateScreen>[0] = {}) {
  jest.spyOn(console, 'log').mockImplementation();
  // Marked before the render, or the tutorial could start over the screen in tests that are about
  // something else.
  await seenTutorials.add(liveTutorial.key);
  const _layout = () => (
    <>
      <Stack />
      <DialogHost />
    </>
  );
  renderRouter({ _layout, index: () => <LiveTranslateScreen {...props} /> });
  // Real timers are on again after the render, so findBy and waitFor wait in real time, while the
  // app's delays are moved with pass.
  jest.useRealTimers();
  await pass(0);
}
const press = (name: string | RegExp) =>
  fireEvent.press(screen.getByRole('button', { name }), { nativeEvent: {} });

test('both are told how to begin in their own language, and how to hear something', async () => {
  await open({ user: 'en', other: 'ja' });
  await screen.findByText(/tap the arrow under “.*English.*” and download the voice/);
  expect(screen.getByText(/「.*日本語.*」の下の矢印をタップ/)).toBeVisible();
  press('Read translations aloud');
  await waitFor(() => expect(liveState.state.ttsMuted).toBe(false));
});

test('the tutorial waits until the sheet of the assistants is closed', async () => {
  // Overrides the mark that open leaves, so the tutorial counts as unseen here.
  const seen = jest.spyOn(seenTutorials, 'has').mockResolvedValue(false);
  await open({ user: 'en', other: 'ja' });
  await pass(300);
  act(showAssistants);
  // Two seconds with the sheet open must bring no tutorial. The same two seconds after it has
  // closed are enough to bring it.
  await pass(2000);
  expect(tutorialState.state).toBeNull();
  act(hideAssistants);
  await pass(2000);
  await waitFor(() => expect(tutorialState.state).not.toBeNull());
  seen.mockRestore();
});

test('a touch beside the sheet loses nothing of what was written', async () => {
  await open({ user: 'en', other: 'ja' });
  press('Type English');
  fireEvent.changeText(await screen.findByLabelText('Type a message'), 'A quiet room');
  press('Close');
  await pass(1000);
  press('Type English');
  expect(await screen.findByDisplayValue('A quiet room')).toBeVisible();
});

test('what somebody came to say stands in the field', async () => {
  await open({ user: 'en', other: 'ja', keyboard: 'user', say: 'thank you' });
  expect(await screen.findByDisplayValue('thank you')).toBeVisible();
  // The first screen goes away, so that the second half starts with a fresh one whose field isn't
  // open.
  screen.unmount();

  // Without the field, it is said at once.
  const { asked } = await standInAssistant('dessa');
  await open({ user: 'en', other: 'ja', say: 'good night' });
  await waitFor(() => expect(asked().join()).toContain('good night'));
});

test('a pair that names one language only, or an unknown one, is left alone', async () => {
  // One language makes no pair, so 'fr' is dropped and English with Chinese stays. The wait for
  // isActive makes sure that the session has begun before the pair is read.
  await open({ user: 'fr' });
  await waitFor(() => expect(liveState.state.isActive).toBe(true));
  const { userLanguage, otherLanguage } = liveState.state;
  expect([userLanguage, otherLanguage]).toEqual(['en', 'zh']);
});

test('what is still being translated says so to who waits for it', async () => {
  await open({ user: 'en', other: 'ja' });
  // A pending note is written for the listener: the first turn, by the English side, waits in
  // Japanese, and the second, by the Japanese side, waits in English.
  const [mine, theirs] = seededTurns(2).map((turn) => ({
    ...turn,
    translatedText: '',
    translationState: 'pending' as const,
  }));
  await act(async () => liveState.setState({ turns: [mine] }));
  expect(screen.getByText(/翻訳中/)).toBeVisible();
  await act(async () => liveState.setState({ turns: [theirs] }));
  expect(screen.getByText(/Translating/)).toHaveAccessibleName('Translating…');
  // Whoever holds the phone reads of both failures, and can do something about them.
  const failed = [mine, theirs].map((turn) => ({
    ...turn,
    translationState: 'unavailable' as const,
  }));
  await act(async () => liveState.setState({ turns: failed }));
  expect(screen.getAllByText(/couldn’t be translated/)).toHaveLength(2);
  // These turns carry no translated text, so there is nothing to replay.
  expect(screen.queryByRole('button', { name: 'Read aloud' })).toBeNull();
});

test('who can’t be heard is told to type only where an assistant translates it', async () => {
  setNetwork({ connected: false, reachable: false });
  await open({ user: 'en', other: 'ja' });
  await screen.findAllByText(/^Offline translation needs/);
  expect(screen.queryByText(/^Typing still translates/)).toBeNull();
  // The network stays off and only the model changes, which shows that the advice to type hangs on
  // the assistant.
  await act(async () => modelStore.setState({ activeModel: 'dessa' }));
  expect(screen.getAllByText(/^Typing still translates/)[0]).toBeVisible();
  screen.unmount();
  // These stores outlive the screen, so the model and the network are put back once it is gone.
  modelStore.setState({ activeModel: 'none' });
  setNetwork({ connected: true, reachable: true });
});

test('without an assistant, one question offers it, however often something is said', async () => {
  await open({ user: 'en', other: 'ja' });
  // The flag rises twice, with undefined in between. A question for each rise would give two
  // dialogs; one is expected.
  for (const needsAssistantDownload of [true, undefined, true])
    await act(async () => liveState.setState({ needsAssistantDownload }));
  expect(await screen.findAllByText('Download the assistant')).toHaveLength(1);
});
