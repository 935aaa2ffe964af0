import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';
import type { DayItinerary, Trip } from '@/records/trip';

import type { Overview } from '../overview.types';
import { MarkerDays } from './MarkerDays';

jest.mock('@/speaking/useStopAudioOnBlur', () => ({ useStopAudioOnBlur: () => undefined }));

const light = (id: number, name: string): DayItinerary => ({ id, name, day_number: id });
const days = [light(2, 'Alfama'), light(5, 'Belém')];
const tower = { id: 51, name: 'Belém Tower' };
const hotel = { id: 52, name: 'Hotel Mundial' };
const whole = { ...days[1], destinations: [hotel, tower], stay: { stop_key: 'd:52' } };
const trip = { id: 7, type: 'user_trip', user_id: 1, day_itineraries: days } as Trip;
const page = { trip, tripType: 'user_trip', offline: false } as Overview;

test('a place of several days leads to the stops of one, also after a failure', async () => {
  const { names } = scriptBackend({
    'GET /user_day_itineraries/5': [[503], [200, whole]],
    'GET /user_day_itineraries/2': [[200, { ...days[0], destinations: [] }]],
  });
  const onOpenDay = jest.fn();
  render(
    <MarkerDays page={page} days={days} placeName="Lisbon" seaDay={null} onOpenDay={onOpenDay} />,
  );
  screen.getByText('Lisbon');
  fireEvent.press(screen.getByText('Belém'));
  fireEvent.press(await screen.findByText('Try again'));
  // The bed of the night takes no number, so the tower is the first stop.
  await screen.findByLabelText('1. Belém Tower');
  fireEvent.press(screen.getByLabelText('Belém Tower: details'));
  expect(onOpenDay).toHaveBeenLastCalledWith(days[1], 1);

  fireEvent.press(screen.getByText('2 days here'));
  fireEvent.press(screen.getByText('Alfama'));
  await screen.findByText('No stops on this day yet.');
  fireEvent.press(screen.getByText('Open day'));
  expect(onOpenDay).toHaveBeenLastCalledWith(days[0]);
  expect(names()).toHaveLength(3);
});

test('a day at sea names its ports and asks for nothing', async () => {
  const { names } = scriptBackend();
  const seaDay = { dayId: 5, from: 'Naples', to: 'Palermo' };
  render(<MarkerDays page={page} days={[days[1]]} seaDay={seaDay} onOpenDay={() => undefined} />);
  await act(async () => undefined);
  screen.getByText(/from Naples to Palermo/);
  expect(names()).toEqual([]);
});
