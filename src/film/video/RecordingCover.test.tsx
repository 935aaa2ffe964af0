import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { clock } from '@/platform/clock/clock';

import { RecordingCover } from './RecordingCover';

test('a tap shows for a moment how long has been recorded, and what ends it', async () => {
  const stop = jest.fn();
  render(<RecordingCover onStop={stop} />);
  await act(() => clock.advance(64_000));
  fireEvent.press(screen.getByLabelText('Recording. Tap to stop.'));
  screen.getByText('01:04');
  await act(() => clock.advance(1000));
  screen.getByText('01:05');
  fireEvent.press(screen.getByLabelText('Stop recording'));
  expect(stop).toHaveBeenCalledTimes(1);
  await act(() => clock.advance(3000));
  expect(screen.queryByLabelText('Stop recording')).toBeNull();
});
