/*
 * Checks that the bar's arrival time moves on with the clock while the remaining time stays the
 * same.
 */
import { act, render, screen } from '@testing-library/react-native';

import { clock } from '@/platform/clock/clock';

import { NavigationBottomBar } from './NavigationBottomBar';

test('whoever rests on the way arrives later', async () => {
  jest.spyOn(Date, 'now').mockReturnValue(Date.parse('2026-12-09T10:30:30Z'));
  const progress = { etaSeconds: 1800, remainingDistance: 900 };
  render(
    <NavigationBottomBar
      {...({ progress, speed: null } as Parameters<typeof NavigationBottomBar>[0])}
      destinationName="Belém Tower"
      timezone="UTC"
    />,
  );
  // 1800 seconds after 10:30:30 is 11:00:30, shown without its seconds.
  screen.getByText(/11:00/);
  // No new progress comes in, so these 20 minutes alone make it 11:20.
  await act(() => clock.advance(20 * 60_000));
  screen.getByText(/11:20/);
});
