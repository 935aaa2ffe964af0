import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { session } from '@/core/session/session';
import { DialogHost } from '@/core/ui/dialog';
import { clock } from '@/platform/clock/clock';
import { setNetwork } from '@/platform/network/network.node';
import type { DayItinerary, Trip } from '@/records/trip';
import type { DayCardPage } from '@/trips/cardPage.types';
import { openPlaceSheet } from '@/trips/edits/placeSheet';
import { useQueuedEdits } from '@/trips/edits/useQueuedEdits';
// This takes a while to load, and otherwise does so when it is shown.
import '@/core/ui/SheetPanel';

import { PlaceSheets } from './PlaceSheets';

const inn = { stop_key: 'own:Inn', stop_kind: 'custom', name: 'Inn', latitude: null };
const loaded: { day: DayItinerary; trip: Trip } = {
  day: {
    id: 5,
    day_index: 1,
    destinations: [
      { stop_key: 'd:1', name: 'Alfama', latitude: 38.71, longitude: -9.13 },
      { ...inn, trip_day_destination_id: 8 },
    ],
    location_for_sleep: inn,
    stay: { kind: 'hotel', name: 'Inn', located: false, stop_key: 'own:Inn' },
  },
  trip: { id: 9, user_id: 1 },
};

function Page() {
  const shown = useQueuedEdits({ id: 9, type: 'user_trip' }, loaded);
  const page = { ...shown, tripType: 'user_trip', isOwner: true } as DayCardPage;
  return <PlaceSheets page={page} />;
}

test('a stay of which only the name is known gets its place, also without a network', async () => {
  setNetwork({ connected: false, reachable: false });
  session.store.setState({ user: { id: 1, tier: 'free' } });
  render(
    <>
      <Page />
      <DialogHost />
    </>,
  );
  await act(async () => openPlaceSheet(5, { kind: 'locate', stopKey: 'own:Inn' }));
  await screen.findByText('Inn · overnight stay');
  const save = screen.getByRole('button', { name: 'Save stay' });
  expect(save).toBeDisabled();
  fireEvent.changeText(
    screen.getByLabelText('Paste coordinates or a map link'),
    '38.7139, -9.1395',
  );
  expect(save).toBeEnabled();
  await act(async () => fireEvent.press(save));
  await screen.findByText(/^Saved on this phone\. It syncs/);
  await act(() => clock.advance(1000));
  expect(screen.queryByText('Inn · overnight stay')).toBeNull();

  // Its key is another one now, and it is still the stay.
  await act(async () =>
    openPlaceSheet(5, { kind: 'new', at: { latitude: 38.7, longitude: -9.1 } }),
  );
  fireEvent.press(await screen.findByRole('radio', { name: 'Overnight stay' }));
  screen.getByText('Replaces Inn as the overnight stay');
});

test('what is written about the night stays when the network comes back', async () => {
  setNetwork({ connected: false, reachable: false });
  session.store.setState({ user: { id: 1, tier: 'free' } });
  render(<Page />);
  await act(async () => openPlaceSheet(5, { kind: 'new', mode: 'hotel' }));
  fireEvent.changeText(await screen.findByLabelText('Name'), 'At Rosa’s');
  await act(async () => setNetwork({ connected: true, reachable: true }));
  screen.getByDisplayValue('At Rosa’s');
});
