import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { clientTexts } from '@/core/client/clientTexts';
import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { comeBack } from '@/core/ui/expoRouter.node';
import { clock } from '@/platform/clock/clock';
import { setNetwork } from '@/platform/network/network.node';
import type { AgencyDeparture } from '@/records/departure';

import { DepartureJoinScreen } from './DepartureJoinScreen';

jest.mock('expo-router', () => jest.requireActual('@/core/ui/expoRouter.node'));

const GET = 'GET /departures/AB12cd.json';
const JOIN = 'POST /departures/AB12cd/join.json';
const departure = {
  name: 'Lisbon',
  state: 'joinable',
  join_mode: 'open',
  no_of_days: 3,
  days: [],
  brand: { name: 'Saudade' },
} satisfies AgencyDeparture;
const joined = { user_trip_preference_id: 7 };

async function open(more: Partial<AgencyDeparture>, answers = {}) {
  const backend = scriptBackend({ [GET]: [200, { ...departure, ...more }], ...answers });
  render(<DepartureJoinScreen given="AB12cd" source="qr" />);
  await act(() => clock.advance(100));
  return backend;
}
async function press(name: string) {
  fireEvent.press(screen.getByRole('button', { name }));
  await act(() => clock.advance(100));
}
beforeAll(() => session.signIn('token', { id: 1, full_name: 'Ida' }));

test.each<[Partial<AgencyDeparture>, shown: string, buttons: string[]]>([
  [{ state: 'ended', membership: joined }, 'Lisbon', ['Open the trip']],
  [{ state: 'ended' }, 'This trip has ended.', []],
  [{ state: 'waitlist' }, 'Lisbon', ['Ask for a seat']],
  [{ state: 'waitlist', join_request: 'pending' }, 'Asked · waiting for the agency', []],
  [
    { state: 'waitlist', join_request: 'declined' },
    'The agency couldn’t give you a seat on this trip.',
    [],
  ],
  [{ state: 'soon' }, 'Lisbon', ['Join this trip']],
])('%j offers what can be done', async (more, shown, buttons) => {
  await open(more);
  screen.getByText(shown);
  const all = screen.queryAllByRole('button').map(({ props }) => props.accessibilityLabel);
  expect(all.filter((name) => name !== 'Back')).toEqual(buttons);
});

test('a link is called wrong by the backend only, not by a lost connection', async () => {
  await open({}, { [GET]: ['lost', [404, { error: 'Departure not found' }], [200, departure]] });
  screen.getByText(clientTexts.t('common.network_failed'));
  await press('Try again');
  screen.getByText('This trip link isn’t valid.');
  await press('Try again');
  screen.getByText('Lisbon');
  expect(screen.queryByRole('alert')).toBeNull();
});

test('what a lost connection kept away comes with the network', async () => {
  await open({}, { [GET]: ['lost', [200, departure]] });
  screen.getByText(clientTexts.t('common.network_failed'));
  act(() => setNetwork({ connected: false }));
  act(() => setNetwork({ connected: true, reachable: true }));
  await screen.findByText('Lisbon');
});

test('a refused code can be mended, and a lost last seat leads to the waiting list', async () => {
  const { calls } = await open(
    {},
    {
      [GET]: [
        [200, { ...departure, join_mode: 'codes' }],
        [200, { ...departure, state: 'waitlist' }],
      ],
      [JOIN]: [
        [422, { error: 'code_invalid', message: 'No' }],
        [422, { error: 'full_request' }],
      ],
    },
  );
  const field = screen.getByPlaceholderText('e.g. AB-7Q4M');
  fireEvent.changeText(field, ' ab-1 ');
  await press('Join this trip');
  screen.getByText(/^That code isn’t valid .* ask Saudade\.$/);
  expect(calls.at(-1)!.body).toEqual({ source: 'qr', guest_code: 'AB-1' });
  await press('Join this trip');
  screen.getByRole('button', { name: 'Ask for a seat' });
  expect(screen.queryByRole('alert')).toBeNull();
});

test('who is in without having heard of it is not told that their code is used', async () => {
  await open(
    {},
    {
      [GET]: [
        [200, { ...departure, join_mode: 'codes' }],
        [200, { ...departure, join_mode: 'codes', membership: joined }],
      ],
      [JOIN]: ['lost', [422, { error: 'code_invalid' }]],
    },
  );
  fireEvent.changeText(screen.getByPlaceholderText('e.g. AB-7Q4M'), 'ab-1');
  await press('Join this trip');
  screen.getByText(clientTexts.t('common.network_failed'));
  await press('Join this trip');
  screen.getByText(/^You’re in/);
});

test('what is offered for the time without a network has the language that is spoken there', async () => {
  const trip = { id: 7, name: 'Lisbon', country_codes: ['PT'] };
  await open({}, { [JOIN]: [200, joined], 'GET /users/1/user_trip_preferences/7': [200, trip] });
  await press('Join this trip');
  await press('Download now');
  screen.getByText(/voice for .*Portuguese/);
});

test.each<[Partial<AgencyDeparture>, shown: string]>([
  [{ membership: joined }, 'Open the trip'],
  [{ join_request: 'declined' }, 'The agency couldn’t give you a seat on this trip.'],
])('who asked for a seat and comes back reads the answer: %j', async (answer, shown) => {
  const full = { ...departure, state: 'waitlist' };
  await open(
    {},
    {
      [GET]: [[200, full], 'lost', [200, { ...full, ...answer }]],
      'POST /departures/AB12cd/request_join.json': [200, { success: true }],
    },
  );
  const look = async () => {
    comeBack();
    await clock.advance(100);
  };
  await press('Ask for a seat');
  await act(look);
  screen.getByText('Asked · waiting for the agency');
  await act(look);
  screen.getByText(shown);
});
