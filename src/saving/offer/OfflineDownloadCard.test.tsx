/*
 * Renders the download card with a set network and session and plays the traveller's part through
 * roles and labels. One test follows a choice through the dialog to the download and the queue,
 * the other counts the requests while the network comes and goes.
 */
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';

import { getQueuedAssistant } from '@/assistant/wifiQueue';
import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { DialogHost } from '@/core/ui/dialog';
import { network } from '@/platform/network/network';
import { setNetwork } from '@/platform/network/network.node';

import { OfflineDownloadCard } from './OfflineDownloadCard';

const trip = { id: 4, type: 'user_trip', userId: 7, name: 'Rome', dayCount: 2 } as const;

test('on mobile data the assistant may wait for Wi-Fi, and the rest comes now', async () => {
  setNetwork({ connected: true, wifi: false, metered: true });
  session.store.setState({ token: 'token', user: { id: 7 } });
  const download = jest.fn();
  // The question about Wi-Fi appears in DialogHost, so it has to be rendered beside the card.
  render(
    <>
      <OfflineDownloadCard trip={trip} onDownload={download} />
      <DialogHost />
    </>,
  );
  fireEvent.press(await screen.findByRole('checkbox', { name: /^Also get .*Nuvi/ }));
  fireEvent.press(screen.getByRole('button', { name: /^Download the trip \+ Nuvi/ }));
  fireEvent.press(await screen.findByRole('button', { name: 'Nuvi on Wi-Fi' }));
  // The trip doesn't wait for the assistant: the download starts at once without it, and the
  // assistant is found in the queue below.
  expect(download).toHaveBeenCalledTimes(1);
  expect(download.mock.lastCall[0]).toMatchObject({
    trip,
    includeTrip: true,
    includeAssistant: false,
  });
  await screen.findByText('Nuvi will download the next time you’re on Wi-Fi.');
  expect(await getQueuedAssistant()).toBe('nuvi');
});

test('a network that is so slow that it seems dead is asked once what the trip takes', async () => {
  session.store.setState({ token: 'token', user: { id: 7 } });
  let answer!: (reply: [number, object]) => void;
  const trip4 = 'GET /users/7/user_trip_preferences/4';
  // The answer stays open until the test gives it, so the request is still under way while the
  // network changes.
  const { names } = scriptBackend({ [trip4]: new Promise((done) => (answer = done)) });
  render(<OfflineDownloadCard trip={trip} onDownload={jest.fn()} />);
  await waitFor(() => expect(names()).toContain(trip4));
  // Lost and found again before the answer: neither change may start a second request, which the
  // count at the end proves.
  await act(async () => network.learn(false));
  await act(async () => network.learn(true));
  const destinations = [{ name: 'Pantheon', latitude: 41.9, longitude: 12.5 }];
  await act(async () => answer([200, { id: 4, day_itineraries: [{ id: 1, destinations }] }]));
  // A size on the button shows that the late answer was still used.
  await screen.findByRole('button', { name: /^Download the trip.* MB/ });
  expect(names().filter((name) => name === trip4)).toHaveLength(1);
});
