import { fireEvent, render, screen, userEvent } from '@testing-library/react-native';

import { AvatarCropModal } from './AvatarCropModal';

test('the chosen part stays the same on a phone that is turned', async () => {
  const save = jest.fn();
  const photo = { uri: 'file:///photo.jpg', width: 400, height: 300 };
  render(<AvatarCropModal photo={photo} onSave={save} onClose={jest.fn()} />);
  const stage = screen.getByTestId('crop-stage');
  const show = (width: number, height: number) =>
    fireEvent(stage, 'layout', { nativeEvent: { layout: { width, height } } });
  show(390, 500);
  await userEvent.press(screen.getByText('2x'));
  show(844, 200);
  await userEvent.press(screen.getByText('Save'));
  expect(save).toHaveBeenCalledWith({ originX: 125, originY: 75, width: 150, height: 150 });
});
