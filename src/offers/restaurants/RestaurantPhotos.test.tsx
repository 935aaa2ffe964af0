/*
 * Picks the fifth of seven photos in the strip and steps on to the sixth, which the strip doesn't
 * hold.
 */
import { fireEvent, render, screen } from '@testing-library/react-native';

import { RestaurantPhotos } from './RestaurantPhotos';

test('of many photos the first five can be chosen, and all be gone through', () => {
  const photos = Array.from({ length: 7 }, (_, i) => `https://img.example/${i}.jpg`);
  render(<RestaurantPhotos name="Ramiro" photos={photos} isLoading={false} />);
  expect(screen.getAllByRole('button', { name: /^Photo \d of 7/ })).toHaveLength(5);
  fireEvent.press(screen.getByRole('button', { name: /^Photo 5 of 7/ }));
  screen.getByText('5 / 7');
  fireEvent.press(screen.getByRole('button', { name: /^Next/ }));
  screen.getByText('6 / 7');
  // The strip ends at photo 5, so none of its buttons may claim to be selected now.
  expect(screen.queryByRole('button', { selected: true })).toBeNull();
});
