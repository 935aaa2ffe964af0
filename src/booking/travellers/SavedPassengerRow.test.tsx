import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { DialogHost } from '@/core/ui/dialog';
import { clock } from '@/platform/clock/clock';

import { SavedPassengerRow } from './SavedPassengerRow';
import { useSavedPassengers } from './useSavedPassengers';

const Row = () => <SavedPassengerRow saved={useSavedPassengers()} onChoose={() => undefined} />;

test('a saved traveller goes once the backend has let them go, and stays without a network', async () => {
  const ann = { id: 7, given_name: 'Ann', family_name: 'Lee' };
  const { names } = scriptBackend({
    'GET /saved_passengers': [200, { passengers: [ann, { ...ann, id: 8, given_name: 'Bo' }] }],
    'DELETE /saved_passengers/7': ['lost', [200, { success: true }]],
  });
  render(
    <>
      <Row />
      <DialogHost />
    </>,
  );
  /** Sheets and questions come and go meanwhile. */
  const press = async (text: string) => {
    fireEvent.press(await screen.findByText(text));
    await act(() => clock.advance(1000));
  };
  const choose = async () => {
    await press('Remove from this list');
    fireEvent.press(await screen.findByRole('radio', { name: 'Ann Lee' }));
    await screen.findByText('Remove Ann Lee?');
  };
  await choose();
  expect(names()).toEqual(['GET /saved_passengers']);
  await press('Remove');
  screen.getByText('Couldn’t remove Ann Lee');
  await press('OK');
  screen.getByRole('button', { name: 'Ann Lee' });

  await choose();
  await press('Remove');
  expect(screen.queryByRole('button', { name: 'Ann Lee' })).toBeNull();
  screen.getByRole('button', { name: 'Bo Lee' });
});
