/*
 * Renders the sheet against a scripted backend and checks which requests leave it and when it
 * closes. Both tests start from a public trip, so its link shows at once; one then turns private
 * from outside, the other through the button.
 */
import { fireEvent, render, screen, waitFor } from '@testing-library/react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';

import { ShareTripSheet } from './ShareTripSheet';

const shared = { id: 5, name: 'Lisbon', shareable_url: 'https://velmora.example/public_trips/a' };

test('a trip that is made private elsewhere stays so while its link is shown', async () => {
  session.store.setState({ token: 't', user: { id: 7 } });
  const { names } = scriptBackend();
  const onClose = jest.fn();
  const sheet = (is_public: boolean) => (
    <ShareTripSheet visible isOwner trip={{ ...shared, is_public }} onClose={onClose} />
  );
  render(sheet(true));
  await screen.findByText(shared.shareable_url);
  // The same sheet is rendered again, so it still knows that it had a link. It therefore closes
  // instead of opening the trip.
  screen.rerender(sheet(false));
  await waitFor(() => expect(onClose).toHaveBeenCalled());
  // A PATCH here would have made the trip public against its owner's will.
  expect(names()).toEqual([]);
});

test('the sheet that has opened a trip closes it again', async () => {
  session.store.setState({ token: 't', user: { id: 7 } });
  const make = '/users/7/user_trip_preferences/5/make_';
  const { names } = scriptBackend({
    [`PATCH ${make}private.json`]: [200, { success: true, is_public: false }],
  });
  const onClose = jest.fn();
  render(
    <ShareTripSheet visible isOwner trip={{ ...shared, is_public: true }} onClose={onClose} />,
  );
  fireEvent.press(await screen.findByText('Make it private again'));
  await waitFor(() => expect(onClose).toHaveBeenCalled());
  expect(names()).toEqual([`PATCH ${make}private.json`]);
});
