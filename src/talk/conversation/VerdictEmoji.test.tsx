/*
 * Counts drawn nodes to tell whether confetti is there. The mocked setting first says that motion
 * is welcome; the test later calls the listener that was registered with it.
 */
import { act, render, screen } from '@testing-library/react-native';

import { reduceMotion } from '@/platform/reader/reduceMotion';

import { VerdictEmoji } from './VerdictEmoji';

jest.mock('@/platform/reader/reduceMotion', () => ({
  reduceMotion: { isOn: async () => false, onChange: jest.fn() },
}));

type Drawn = { children?: (Drawn | string)[] | null };
const countOf = (drawn: Drawn | string): number =>
  typeof drawn === 'string'
    ? 1
    : (drawn.children ?? []).reduce((sum, one) => sum + countOf(one), 1);

test('only a new badge throws confetti about, and none where motion is unwelcome', () => {
  const drawn = (animate: boolean) => {
    const { toJSON, unmount } = render(
      <VerdictEmoji verdict="completed" animate={animate} accessibilityLabel="Done" />,
    );
    expect(screen.getByRole('image', { name: 'Done' })).toBeTruthy();
    const count = countOf(toJSON() as Drawn);
    unmount();
    return count;
  };
  // Confetti adds twelve papers. The check is still hidden when a playing badge first draws, so
  // the margin stays a little below twelve.
  expect(drawn(true)).toBeGreaterThan(drawn(false) + 10);
  // The phone's setting changes.
  act(() => jest.mocked(reduceMotion.onChange).mock.calls[0][0](true));
  // Each count comes from a fresh mount, because a badge settles whether it plays at its first
  // render.
  expect(drawn(true)).toBe(drawn(false));
});
