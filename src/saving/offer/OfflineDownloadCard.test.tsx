import { fireEvent, render, screen } from '@testing-library/react-native';

import { getQueuedAssistant } from '@/assistant/wifiQueue';
import { session } from '@/core/session/session';
import { DialogHost } from '@/core/ui/dialog';
import { setNetwork } from '@/platform/network/network.node';

import { OfflineDownloadCard } from './OfflineDownloadCard';

const trip = { id: 4, type: 'user_trip', userId: 7, name: 'Rome', dayCount: 2 } as const;

test('on mobile data the assistant may wait for Wi-Fi, and the rest comes now', async () => {
  setNetwork({ connected: true, wifi: false, metered: true });
  session.store.setState({ token: 'token', user: { id: 7 } });
  const download = jest.fn();
  render(
    <>
      <OfflineDownloadCard trip={trip} onDownload={download} />
      <DialogHost />
    </>,
  );
  fireEvent.press(await screen.findByRole('checkbox', { name: /^Also get .*Nuvi/ }));
  fireEvent.press(screen.getByRole('button', { name: /^Download the trip \+ Nuvi/ }));
  fireEvent.press(await screen.findByRole('button', { name: 'Nuvi on Wi-Fi' }));
  expect(download).toHaveBeenCalledTimes(1);
  expect(download.mock.lastCall[0]).toMatchObject({
    trip,
    includeTrip: true,
    includeAssistant: false,
  });
  await screen.findByText('Nuvi will download the next time you’re on Wi-Fi.');
  expect(await getQueuedAssistant()).toBe('nuvi');
});
