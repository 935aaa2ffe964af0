/*
 * Plays a traveller's presses and speech through a mounted `DictationField`, with a simulated
 * recogniser, network and clock. `press` waits for a button, presses it and lets 600 ms pass; the
 * tests then read the field's value. The recogniser's state is shared between tests, so each sets
 * what it relies on and unmounts its own screen.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { useRef, useState } from 'react';
import type { TextInput } from 'react-native';

import { clock } from '@/platform/clock/clock';
import { setNetwork } from '@/platform/network/network.node';
import { recogniserPhone } from '@/platform/hearing/systemRecogniser.node';
// Otherwise it loads when it is first needed.
import './dictate';

import { refreshSpeechPacks } from '../capability/speechPacks';
import { DictationField } from './DictationField';

jest.mock('@/core/location/googlePlayServices', () => ({ googlePlayServices: async () => true }));

/**
 * Holds the text in state as a real screen would, so the input's `value` shows what the field
 * reported through `onChangeText`. It starts with text, to tell adding from replacing.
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
async function press(name: string) {
  fireEvent.press(await screen.findByRole('button', { name }), { nativeEvent: {} });
  await pass(600);
}

test('what is said stands after what was written, and a cancelled word leaves no trace', async () => {
  jest.spyOn(console, 'log').mockImplementation();
  render(<Wish />);
  await pass(0);
  await press('Speak');
  recogniserPhone.say('with a picnic');
  // The pattern ends at "with a", so a partial result is enough to match, and the cancel comes
  // when words are already showing.
  await screen.findByText(/^A day by the sea. with a/);
  await press('Cancel recording');
  expect(screen.getByLabelText('Wish').props.value).toBe('A day by the sea.');

  await press('Speak');
  recogniserPhone.say('and a boat');
  await screen.findByText(/and a boat/);
  await press('Stop recording');
  expect((await screen.findByLabelText('Wish')).props.value).toBe('A day by the sea. and a boat');
  screen.unmount();
});

test('a press that ends before the phone is ready to listen leaves no microphone on', async () => {
  recogniserPhone.hearings = [];
  render(<Wish />);
  await pass(0);
  // Fired back to back without `press`, whose 600 ms would give the recogniser time to start.
  for (const name of ['Speak', 'Stop recording'])
    fireEvent.press(screen.getByRole('button', { name }), { nativeEvent: {} });
  // Time for a late start to show itself: a hearing begun after the stop would still be in the
  // list.
  await pass(2000);
  expect(recogniserPhone.hearings).toEqual([]);
  expect(screen.getByLabelText('Wish').props.value).toBe('A day by the sea.');
  screen.unmount();
});

test('without a network, a voice that is not on the phone is offered, and the words can be typed', async () => {
  recogniserPhone.offered = ['en-US'];
  // Offered but not installed makes English downloadable; force is needed for the changed list to
  // be read if an earlier one is still held.
  await refreshSpeechPacks({ force: true });
  setNetwork({ connected: false, reachable: false });
  render(<Wish />);
  await pass(0);
  await press('Speak');
  await screen.findByText('Download voice for English');
  await press('Type instead');
  expect(screen.getByLabelText('Wish').props.value).toBe('A day by the sea.');
  expect(screen.queryByRole('alert')).toBeNull();
  screen.unmount();
});
