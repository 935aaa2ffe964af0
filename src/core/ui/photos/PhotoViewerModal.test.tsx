import { fireEvent, render, screen } from '@testing-library/react-native';

import { PhotoViewerModal } from './PhotoViewerModal';
import { focalPan } from './photoZoom';

const press = (name: string) => fireEvent.press(screen.getByRole('button', { name }));

test('photos can be leafed through without a swipe, and the menu is about the one in sight', () => {
  const onPress = jest.fn();
  const viewer = (photos: string[]) => (
    <PhotoViewerModal
      photos={photos}
      initialIndex={5}
      onClose={jest.fn()}
      menuLabel="Options"
      menuActions={(index) => (index ? [{ key: 'a', label: 'A', icon: 'trash', onPress }] : [])}
    />
  );
  render(viewer(['a.jpg', 'b.jpg', 'c.jpg']));
  screen.getByText('3 / 3');
  press('Previous');
  screen.getByText('2 / 3');
  screen.getByLabelText('Photo 2 of 3');
  screen.getByRole('button', { name: 'Options' });
  press('Previous');
  expect(screen.queryByRole('button', { name: 'Options' })).toBeNull();
  press('Next');
  press('Next');
  screen.rerender(viewer(['a.jpg', 'b.jpg']));
  screen.getByText('2 / 2');
});

test('a double tap brings the pressed spot nearer, never past the photo’s edge', () => {
  expect([0, 100, 200, 400].map((at) => focalPan(at, 400, 2.5))).toEqual([300, 150, 0, -300]);
});
