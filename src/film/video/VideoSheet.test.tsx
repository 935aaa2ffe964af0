import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';
import type { Trip } from '@/records/trip';
import '@/core/ui/SheetPanel';

import { VideoSheet } from './VideoSheet';

test('a video that shows itself gets a link only when its traveller wants one', async () => {
  const path = '/user_trip_preferences/5/enable_social_share';
  const answer = { success: true, short_token: 'AB12cd' };
  const backend = scriptBackend({ [`POST ${path}`]: [200, answer] });
  const trip: Trip = { id: 5, type: 'user_trip', name: 'Lisbon', is_public: false };
  const video = { video: 'https://a.example/film.mp4', picture: null, link: null, isNew: true };
  render(<VideoSheet trip={trip} video={video} avatarStyle={null} visible onClose={jest.fn()} />);
  const create = await screen.findByRole('button', { name: 'Create a public link' });
  expect(backend.names()).toEqual([]);
  fireEvent.press(create);
  await act(async () => undefined);
  screen.getByText(/AB12cd/);
});
