import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { clock } from '@/platform/clock/clock';

import { AgencyReviewScreen } from './AgencyReviewScreen';

jest.mock('expo-router', () => jest.requireActual('@/core/ui/expoRouter.node'));

const trip = { eligible: true, reviewed: false, agency_name: 'Saudade', departure_name: 'Lisbon' };

test('a review whose answer was lost is not asked for again', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  scriptBackend({
    'GET /api/mobile/agency_reviews/eligibility': [
      [200, trip],
      [200, { ...trip, eligible: false, reviewed: true }],
    ],
    'POST /api/mobile/agency_reviews': 'lost',
  });
  render(<AgencyReviewScreen tripId={7} />);
  await act(() => clock.advance(100));
  fireEvent.press(screen.getByRole('radio', { name: '4 stars' }));
  fireEvent.press(screen.getByRole('button', { name: 'Post review' }));
  await act(() => clock.advance(100));
  screen.getByText('You’ve already reviewed this trip. Thank you!');
  expect(screen.queryByRole('button', { name: 'Post review' })).toBeNull();
});
