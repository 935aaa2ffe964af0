import { act, render, screen } from '@testing-library/react-native';

import { clock } from '@/platform/clock/clock';

import { TopBand } from './TopBand';

test('whoever rests on the way hears when the place will be closed', async () => {
  jest.spyOn(Date, 'now').mockReturnValue(Date.parse('2026-12-09T15:00Z'));
  const way = { state: { progress: { etaSeconds: 1800 }, route: { segments: [] } } };
  const weekdays = { we: [[540, 1020]] };
  render(
    <TopBand
      {...(way as unknown as Parameters<typeof TopBand>[0])}
      destination={{ name: 'Belém Tower', latitude: 38.7, longitude: -9.2, isPinned: false }}
      hours={{ hours: { has_hours: true, hours: weekdays } as never, timezone: 'UTC' }}
    />,
  );
  expect(screen.queryByText(/clos/i)).toBeNull();
  await act(() => clock.advance(2 * 3_600_000));
  screen.getByText('Closed when you get there');
});
