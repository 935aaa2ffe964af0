/*
 * Checks two notices of the band above the map: the warning about closing, which has to come with
 * time alone, and the button that hands a tram ride to another app.
 */
import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { clock } from '@/platform/clock/clock';
import * as phone from '@/platform/sharing/openAddress';

import { TopBand } from './TopBand';

const way = { state: { progress: { etaSeconds: 1800 }, route: { segments: [] } } };
const tower = { name: 'Belém Tower', latitude: 38.7, longitude: -9.2, isPinned: false };

test('whoever rests on the way hears when the place will be closed', async () => {
  jest.spyOn(Date, 'now').mockReturnValue(Date.parse('2026-12-09T15:00Z'));
  // Minutes since midnight: open from 9:00 to 17:00. At 15:00 with half an hour to go the arrival
  // is at 15:30; two hours later, with the same way still ahead, it is at 17:30.
  const weekdays = { we: [[540, 1020]] };
  render(
    <TopBand
      {...(way as unknown as Parameters<typeof TopBand>[0])}
      destination={tower}
      hours={{ hours: { has_hours: true, hours: weekdays } as never, timezone: 'UTC' }}
    />,
  );
  expect(screen.queryByText(/clos/i)).toBeNull();
  await act(() => clock.advance(2 * 3_600_000));
  screen.getByText('Closed when you get there');
});

test('whose plan goes by tram is led there by an app that knows its lines', async () => {
  jest.spyOn(phone, 'canOpenAddress').mockResolvedValue(true);
  const opened = jest.spyOn(phone, 'openAddress').mockResolvedValue();
  const props = { ...way, destination: tower, hours: null, isByTransit: true };
  render(<TopBand {...(props as unknown as Parameters<typeof TopBand>[0])} />);
  await act(() => clock.advance(60_000));
  fireEvent.press(screen.getByRole('button', { name: 'Go by public transport' }));
  await act(() => clock.advance(0));
  // The place goes out as latitude, then longitude, and public transport must be the way of travel
  // asked for.
  expect(opened).toHaveBeenCalledWith(expect.stringMatching(/38\.7,-9\.2&travelmode=transit$/));
});
