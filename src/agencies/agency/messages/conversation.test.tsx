import { act, fireEvent, render, screen } from '@testing-library/react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { comeBack } from '@/core/ui/expoRouter.node';
import { router } from '@/core/ui/router';
import { setActive } from '@/platform/app/appState.node';
import * as opener from '@/platform/sharing/openAddress';
import type { AgencyPlan } from '@/records/agency';

import { AgencyConversationScreen } from './AgencyConversationScreen';
import { NewAgencyQuestionScreen } from './NewAgencyQuestionScreen';
import { questionOf } from './questionOf';

jest.mock('expo-router', () => jest.requireActual('@/core/ui/expoRouter.node'));

const ONE = '/api/mobile/agency_conversations/7';
const plan: AgencyPlan = {
  id: 3,
  title: 'Porto',
  no_of_days: 4,
  party_size: 1,
  hotels_count: 0,
  price_cents: 84500,
  share_token: 'abc',
};
const conversation = (more: Partial<AgencyPlan> = {}) => ({
  id: 7,
  agency: { name: 'Rio' },
  contact_shared: false,
  messages: [{ id: 1, from: 'agency', body: 'Hello', plan: { ...plan, ...more } }],
});

async function open(answers: Parameters<typeof scriptBackend>[0], more?: Partial<AgencyPlan>) {
  const backend = scriptBackend({ [`GET ${ONE}`]: [200, conversation(more)], ...answers });
  render(<AgencyConversationScreen id={7} />);
  await screen.findByText('Hello');
  return backend;
}

beforeEach(async () => {
  // What fails here fails on purpose.
  jest.spyOn(console, 'warn').mockImplementation();
  await session.signIn('token', { id: 1, email: 'ida@example.com' });
});

const press = (name: string) => act(async () => fireEvent.press(screen.getByText(name)));

test('what has not arrived stays, and is said', async () => {
  await open({
    [`POST ${ONE}/messages`]: ['lost', [201, { id: 2, from: 'traveler', body: 'And in May?' }]],
    [`POST ${ONE}/share_contact`]: 'lost',
  });
  const field = screen.getByLabelText('Write a message…');
  fireEvent.changeText(field, ' And in May? ');
  const send = () => act(async () => fireEvent.press(screen.getByLabelText('Send')));
  await send();
  expect(field.props.value).toBe(' And in May? ');
  screen.getByText(/^Couldn’t send that/);
  await send();
  expect(field.props.value).toBe('');
  screen.getByText('And in May?');

  await press('Share my email');
  screen.getByText('The agency can’t see your email yet.');
});

test.each([
  ['another screen', comeBack],
  ['another app', () => setActive(true)],
])('an answer that came while %s was in front is there on return', async (_, back) => {
  const answered = conversation();
  answered.messages.push({ ...answered.messages[0], id: 2, body: 'In May as well' });
  await open({ [`GET ${ONE}`]: [[200, conversation()], 'lost', [200, answered]] });
  await act(async () => back());
  screen.getByText('Hello');
  await act(async () => back());
  screen.getByText('In May as well');
});

test('a plan is saved once, and opened from then on', async () => {
  const push = jest.spyOn(router, 'push').mockImplementation();
  const save = 'POST /api/mobile/agency_plans/3/save';
  const { names } = await open({ [save]: ['lost', [200, { user_trip_preference_id: 12 }]] });
  screen.getByText('4 days · 1 traveler');
  screen.getByText('US$845 per person');
  await press('Save to My Trips');
  screen.getByText('Couldn’t save the plan. Try again.');
  await press('Save to My Trips');
  expect(push).toHaveBeenLastCalledWith('/user-trip/12');
  screen.getByText('Open in My Trips');
  expect(names().filter((name) => name === save)).toHaveLength(2);
});

test('parts of a price are added up, and only web pages are opened', async () => {
  const openAddress = jest.spyOn(opener, 'openAddress').mockResolvedValue();
  const line = (label: string, amount_cents?: number) => ({ label, amount: '…', amount_cents });
  await open(
    {},
    {
      price_lines: [line('Hotel', 51000), line('Guide', 33550), line('Bread')],
      pdf_url: 'javascript:alert(1)',
      xlsx_url: 'https://agency.example/plan.xlsx',
    },
  );
  screen.getByText('US$846');
  await press('PDF');
  await press('Excel');
  expect(openAddress.mock.calls).toEqual([['https://agency.example/plan.xlsx']]);
});

test.each([
  [{ source: 'recommendation', package_id: '5' }, '007', ['recommendation', 5, 7]],
  [{ source: 'other', package_id: '5' }, '0', ['package', 5, null]],
  [{}, '', ['profile', null, null]],
  [{}, '٣', ['profile', null, 3]],
] as const)('%j for "%s" travelers asks %j', (params, travelers, asked) => {
  const written = { travelers, body: ' Hi ', shareContact: false };
  const question = questionOf({ agency_id: '2', ...params }, written);
  expect([question.source, question.packageId, question.partySize]).toEqual(asked);
});

test('who has no email address isn’t asked to share it', async () => {
  await session.signIn('token', { id: 1, anonymous: true });
  await open({});
  expect(screen.queryByText('Share my email')).toBeNull();
  render(<NewAgencyQuestionScreen about={{ agency_id: '2' }} />);
  screen.getByLabelText('Your question');
  expect(screen.queryByRole('switch')).toBeNull();
});
