/*
 * Drives `DictationField` in a small app of two screens, with a recogniser whose words, permission
 * and network the tests set. They press the buttons by name, let `clock` run on and compare the
 * text in the field. Between them they cover keeping and cancelling words, waiting for the
 * microphone, a refusal, leaving while it listens, and a voice that isn't on the phone.
 */
import { act, fireEvent, screen, waitFor } from '@testing-library/react-native';
import { router, Stack } from 'expo-router';
import { renderRouter } from 'expo-router/testing-library';
import { useRef, useState } from 'react';
import type { TextInput } from 'react-native';

import { setActive } from '@/platform/app/appState.node';
import { clock } from '@/platform/clock/clock';
import { setNetwork } from '@/platform/network/network.node';
import { recogniserPhone, systemRecogniser } from '@/platform/hearing/systemRecogniser.node';
// Otherwise it loads when it is first needed.
import './dictate';

import { refreshSpeechPacks } from '@/hearing/capability/speechPacks';
import { DictationField } from './DictationField';

jest.mock('@/core/location/googlePlayServices', () => ({ googlePlayServices: async () => true }));

/**
 * Owns the text as a screen does, so what the dictation writes comes back to the field as `value`.
 */
function Wish() {
  const ref = useRef<TextInput>(null);
  const [value, setValue] = useState('A day by the sea.');
  return (
    <DictationField
      ref={ref}
      label="Wish"
      value={value}
      onChangeText={setValue}
      clearLabel="Clear"
      onClear={() => setValue('')}
    />
  );
}

const pass = (ms: number) => act(() => clock.advance(ms));
async function open() {
  renderRouter({ _layout: () => <Stack />, index: Wish, other: () => null });
  // `renderRouter` turns on jest's fake timers. Here `clock` moves the time, and the waiting of
  // `findBy…` and `waitFor` needs real timers.
  jest.useRealTimers();
  await pass(0);
}
async function press(name: string) {
  fireEvent.press(await screen.findByRole('button', { name }), { nativeEvent: {} });
  // Longer than the 320 ms of `useAfterSheet`, so what a press starts after a closing sheet has
  // run too.
  await pass(600);
}

test('what is said stands after what was written, and a cancelled word leaves no trace', async () => {
  jest.spyOn(console, 'log').mockImplementation();
  await open();
  await press('Speak');
  recogniserPhone.say('with a picnic');
  // The words must be on the screen first, or cancelling would have nothing to take back.
  await screen.findByText(/^A day by the sea. with a/);
  await press('Cancel recording');
  expect(screen.getByLabelText('Wish').props.value).toBe('A day by the sea.');

  await press('Speak');
  recogniserPhone.say('and a boat');
  await screen.findByText(/and a boat/);
  await press('Stop recording');
  // Waits for the field, which is not drawn until the dictation is idle again.
  expect((await screen.findByLabelText('Wish')).props.value).toBe('A day by the sea. and a boat');
  screen.unmount();
});

test('who wants to speak is told to wait until the microphone is on', async () => {
  await open();
  await press('Clear');
  // The answer stays open until `allow` is called, which holds the dictation at the question long
  // enough to see what it shows meanwhile.
  let allow = (_: boolean) => {};
  const permission = jest.spyOn(systemRecogniser, 'permission');
  permission.mockReturnValueOnce(new Promise((done) => (allow = done)));
  await press('Speak');
  await screen.findByText('One moment…');
  allow(true);
  await screen.findByText('Listening…');
  permission.mockRestore();
  screen.unmount();
});

test('a press that ends before the phone is ready to listen leaves no microphone on', async () => {
  // The recogniser is shared by these tests, so what earlier ones left here would be counted.
  recogniserPhone.hearings = [];
  await open();
  // Pressed without `press`, whose 600 ms would give the listening time to begin between the two.
  for (const name of ['Speak', 'Stop recording'])
    fireEvent.press(screen.getByRole('button', { name }), { nativeEvent: {} });
  // Gives a late start the time to show itself before `hearings` is checked.
  await pass(2000);
  expect(recogniserPhone.hearings).toEqual([]);
  expect(screen.getByLabelText('Wish').props.value).toBe('A day by the sea.');
  screen.unmount();
});

test('who has refused the microphone is led to the settings', async () => {
  await open();
  const permission = jest.spyOn(systemRecogniser, 'permission').mockResolvedValue(false);
  await press('Speak');
  await screen.findByRole('button', { name: 'Open Settings' });
  permission.mockRestore();
  screen.unmount();
});

test('the microphone goes off with the screen or the app, but not behind the question for it', async () => {
  const written = () => screen.getByLabelText('Wish').props.value;
  await open();
  const permission = jest.spyOn(systemRecogniser, 'permission').mockResolvedValue(false);
  let allow = (_: boolean) => {};
  // The first answer is no and the second stays open, so the app can go to the back while the
  // question stands.
  permission
    .mockResolvedValueOnce(false)
    .mockReturnValueOnce(new Promise((done) => (allow = done)));
  await press('Speak');
  // Without this wait the app could leave before the question is asked, and the test would check
  // another case.
  await waitFor(() => expect(permission).toHaveBeenCalledTimes(2));
  await act(async () => setActive(false));
  // The open promise outlasts the restoring, so `allow` still answers it.
  permission.mockRestore();
  allow(true);
  recogniserPhone.say('with a picnic');
  await screen.findByText(/with a picnic/);
  // The same change that did no harm during the question now ends the listening, and the words
  // said so far are kept.
  await act(async () => setActive(false));
  await pass(600);
  expect(written()).toBe('A day by the sea. with a picnic');

  await press('Speak');
  // The first screen stays mounted below this one, so only the loss of focus can stop the
  // microphone.
  await act(async () => router.push('/other'));
  recogniserPhone.say('and what others say');
  await pass(600);
  await act(async () => router.back());
  expect(written()).toBe('A day by the sea. with a picnic');
  screen.unmount();
});

test('without a network, a voice that is not on the phone is offered, and the words can be typed', async () => {
  recogniserPhone.offered = ['en-US'];
  await refreshSpeechPacks({ force: true });
  setNetwork({ connected: false, reachable: false });
  await open();
  await press('Speak');
  await screen.findByText('Download voice for English');
  await press('Type instead');
  expect(screen.getByLabelText('Wish').props.value).toBe('A day by the sea.');
  // The field shows its errors with this role, so none may be left once typing was chosen.
  expect(screen.queryByRole('alert')).toBeNull();
  screen.unmount();
});
