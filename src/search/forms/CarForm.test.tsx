import { fireEvent, render, screen } from '@testing-library/react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { DialogHost } from '@/core/ui/dialog';

import { CarForm } from './CarForm';

test('another place to return the car counts only while one is asked for', async () => {
  const partner = { enabled: true, camref: 'x' };
  scriptBackend({
    'GET /api/affiliate_config': [200, { enabled: true, car_rental: partner, hotels_com: partner }],
  });
  const address = { startDate: '2099-03-01', endDate: '2099-03-05' };
  render(
    <>
      <CarForm title="Cars" address={address} isAsked={false} onFound={jest.fn()} />
      <DialogHost />
    </>,
  );
  fireEvent.press(await screen.findByRole('button', { name: 'Search Car', busy: false }));
  await screen.findByText('Please enter where you’ll pick up the car.');
  fireEvent.press(screen.getByText('OK'));

  fireEvent.changeText(screen.getByTestId('car-pickup-location-input'), 'Paris');
  fireEvent.press(screen.getByText('Return to different location'));
  fireEvent.press(screen.getByText('Search Car'));
  await screen.findByText('Please enter where you’ll return the car.');
  fireEvent.press(screen.getByText('OK'));

  fireEvent.press(screen.getByText('Return to different location'));
  fireEvent.press(screen.getByText('Search Car'));
  await screen.findByText('Reserve on Expedia');
});
