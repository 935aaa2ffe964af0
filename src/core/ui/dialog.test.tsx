import { act, fireEvent, render, screen } from '@testing-library/react-native';
import { Modal } from 'react-native';

import { clock } from '@/platform/clock/clock';

import { dialog, DialogHost } from './dialog';

const ask = (question: Parameters<typeof dialog.ask>[0]) => act(() => dialog.ask(question));
const goBack = () => fireEvent(screen.UNSAFE_getAllByType(Modal).at(-1)!, 'requestClose');
const fade = () => act(() => clock.advance(1000));

beforeEach(() => void render(<DialogHost />));
afterEach(fade);

test('going back chooses the button that cancels, once', async () => {
  const cancel = jest.fn();
  const remove = jest.fn();
  const buttons = [
    { text: 'Delete', style: 'destructive' as const, onPress: remove },
    { text: 'Keep', style: 'cancel' as const, onPress: cancel },
  ];
  ask({ title: 'Delete?', buttons });
  goBack();
  goBack();
  expect([cancel.mock.calls.length, remove.mock.calls.length]).toEqual([1, 0]);
  await fade();
  expect(screen.queryByText('Delete?')).toBeNull();
});

test('a question that needs an answer stays until a button is pressed', () => {
  const update = jest.fn();
  ask({ title: 'Update', cancelable: false, buttons: [{ text: 'Update now', onPress: update }] });
  goBack();
  expect(update).not.toHaveBeenCalled();
  fireEvent.press(screen.getByRole('button', { name: 'Update now' }));
  expect(update).toHaveBeenCalledTimes(1);
});

test('a question asked by an answer lies over it, and both can be answered', async () => {
  const left = jest.fn();
  const notice = () => dialog.notice('Left', undefined, left);
  ask({ title: 'Leave?', buttons: [{ text: 'Leave', onPress: notice }] });
  fireEvent.press(screen.getByRole('button', { name: 'Leave' }));
  await fade();
  fireEvent.press(screen.getByRole('button', { name: 'OK' }));
  expect(left).toHaveBeenCalledTimes(1);
});

test('two quick presses ask once', async () => {
  const question = { title: 'Remove the copy?', buttons: [{ text: 'Remove' }] };
  ask(question);
  ask(question);
  fireEvent.press(screen.getByRole('button', { name: 'Remove' }));
  ask(question);
  await fade();
  expect(screen.getAllByText('Remove the copy?')).toHaveLength(1);
});
