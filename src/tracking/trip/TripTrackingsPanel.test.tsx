import { fireEvent, render, screen } from '@testing-library/react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';
import type { TripCardPage } from '@/trips/cardPage.types';

import { TripTrackingsPanel } from './TripTrackingsPanel';

test('a trip without trackings says what is missing for them, and asks for it', async () => {
  scriptBackend({});
  const search_criteria = { flight: { destination: 'Rome' }, stays: [{ city: 'Rome' }] };
  const trip = {
    ...{ id: 5, user_id: 1, from_date: '2099-01-01', price_trackings: [] },
    tracking_setup: { run_id: 1, status: 'completed', search_criteria },
  };
  const page = {
    trip,
    offline: false,
    reload: async () => {},
    reveal: () => 0,
  } as unknown as TripCardPage;
  render(<TripTrackingsPanel page={page} />);
  screen.getByText(/^No flight is tracked yet/);
  fireEvent.press(screen.getByText('Add departure city'));
  await screen.findByText('Where will you leave from?');
});
