/*
 * Renders the composer in its various states and checks by accessibility label which buttons it
 * offers, and what reaches the callbacks. The table covers the sets of buttons; the tests after it
 * cover sending, the locked field and the silent phone. Callbacks and ringer are shared by the
 * tests, so both are reset after each one.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { DialogHost } from '@/core/ui/dialog';
import { setRings } from '@/platform/sound/mediaVolume.node';

import { VoiceComposer } from './VoiceComposer';

const on = {
  onChangeText: jest.fn(),
  onSubmit: jest.fn(),
  onClear: jest.fn(),
  onMicPress: jest.fn(),
  onStopRecording: jest.fn(),
  onCancelRecording: jest.fn(),
  onRequestPermission: jest.fn(),
};
type Props = Partial<Parameters<typeof VoiceComposer>[0]>;
/**
 * Defaults come first and a test's own props last, so a test names only what differs. The dialog
 * host is there because the notice about silent mode needs a place to appear.
 */
const composer = (props: Props) => (
  <>
    <VoiceComposer
      value=""
      state="idle"
      hasPermission
      isActive={false}
      placeholder="Message"
      bottom={72}
      {...on}
      {...props}
    />
    <DialogHost />
  </>
);
/**
 * Gives the labels in the order of the tree. A button that is missing, added or moved therefore
 * fails the comparison.
 */
const buttons = () =>
  screen.getAllByRole('button').map(({ props }) => props.accessibilityLabel as string);
const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }), {});

// Clearing forgets the recorded calls; otherwise a later `not.toHaveBeenCalled` would fail because
// of an earlier test.
afterEach(() => {
  jest.clearAllMocks();
  setRings(true);
});

// Each row has a state in words, the props that make it, and the labels expected. The first value
// is two spaces, so blank text must count as nothing written.
test.each<[string, Props, string[]]>([
  ['nothing is written', { value: '  ' }, ['Tap to ask']],
  ['it may not listen', { hasPermission: false }, ['Allow the microphone']],
  ['something is written', { value: 'Rome' }, ['Clear', 'Speak', 'Send']],
  [
    'something is written and it may not listen',
    { value: 'Rome', hasPermission: false },
    ['Clear', 'Allow the microphone', 'Send'],
  ],
  [
    'somebody speaks',
    { value: 'Rome', state: 'listening', isActive: true },
    ['Cancel recording', 'Stop recording and edit the text', 'Send'],
  ],
  [
    'a request is carried out',
    { value: 'Rome', state: 'executing', isActive: true },
    ['Processing…'],
  ],
  ['an answer is spoken', { isSpeakingAnswer: true }, ['Stop the answer']],
  [
    'an answer is spoken while it is still being written',
    { state: 'executing', isActive: true, isSpeakingAnswer: true },
    ['Stop the answer'],
  ],
  [
    'an answer is spoken while one writes',
    { value: 'Rome', isSpeakingAnswer: true },
    ['Clear', 'Stop the answer'],
  ],
])('when %s, the buttons do what is possible then', (_, props, names) => {
  render(composer(props));
  expect(buttons()).toEqual(names);
});

test('only words are sent, and none are written while a request is under way', () => {
  const field = () => screen.getByLabelText('Message');
  render(composer({ value: '   ' }));
  fireEvent(field(), 'submitEditing');
  expect(on.onSubmit).not.toHaveBeenCalled();
  // The field holds spaces around the word, but only the trimmed word may reach the callback.
  screen.rerender(composer({ value: ' Rome ' }));
  fireEvent(field(), 'submitEditing');
  expect(on.onSubmit).toHaveBeenCalledWith('Rome');
  screen.rerender(composer({ value: 'Rome', state: 'matching', isActive: true }));
  expect(field().props.editable).toBe(false);
});

test('a silent phone begins nothing that would be spoken, and still ends it', async () => {
  render(composer({}));
  // The ringer changes outside the component, so `act` lets the composer render again before the
  // button is pressed.
  await act(async () => setRings(false));
  press('Tap to ask');
  expect(await screen.findByText('Silent Mode Enabled')).toBeVisible();
  expect(on.onMicPress).not.toHaveBeenCalled();
  // The phone is still silent here. Exactly one call proves both halves: the first press was held
  // back, and the one that stops the answer got through.
  screen.rerender(composer({ isSpeakingAnswer: true }));
  press('Stop the answer');
  expect(on.onMicPress).toHaveBeenCalledTimes(1);
});
