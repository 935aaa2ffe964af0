import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native';

import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { setNetwork } from '@/platform/network/network.node';
import type { TripExpense } from '@/records/tripExpense';

import type { Written } from './expenseForm';
import { expenseOutbox, expenseSender } from './expenseOutbox';
import { TripExpensesSheet } from './TripExpensesSheet';

const PATH = '/users/1/user_trip_preferences/5/trip_expenses';
const coffee: TripExpense = {
  id: 7,
  category: 'food',
  description: 'Coffee',
  status: 'completed',
  amount: 3,
  currency: 'EUR',
};
const answer = (...expenses: TripExpense[]) =>
  [200, { expenses, display_currency: 'EUR' }] as const;
const open = (tripId = 5) =>
  render(<TripExpensesSheet userId={1} tripId={tripId} visible onClose={() => {}} />);
const press = async (name: string | RegExp) =>
  fireEvent.press(await screen.findByRole('button', { name }));

beforeEach(async () => {
  await session.signIn('token', { id: 1 });
  await expenseOutbox.discard(() => true);
});

test('what is typed while another expense is saved stays, and is sent once', async () => {
  type Reply = readonly [number, object];
  let answerSave = (_: Reply) => {};
  const saved = new Promise<Reply>((done) => (answerSave = done));
  const backend = scriptBackend({
    [`GET ${PATH}.json`]: answer(coffee),
    [`PATCH ${PATH}/7.json`]: saved,
  });
  open();
  await press('Edit: Coffee');
  fireEvent.changeText(screen.getByLabelText('Amount'), '3,50');
  await press('Save');
  await press('Edit: Coffee');
  fireEvent.changeText(screen.getByLabelText('Amount'), '12');
  await act(async () => answerSave([200, { expense: { ...coffee, amount: 3.5 } }]));
  await screen.findByDisplayValue('12');
  expect(backend.calls.filter(({ name }) => name.startsWith('PATCH'))).toMatchObject([
    { body: { amount: 3.5, currency: 'EUR', category: 'food', description: 'Coffee' } },
  ]);
});

test('what is written while something else is saved is there after the app was closed', async () => {
  const twice: TripExpense = { ...coffee, status: 'duplicate' };
  scriptBackend({
    [`GET ${PATH}.json`]: answer(twice),
    [`PATCH ${PATH}/7.json`]: new Promise(() => {}),
  });
  const { unmount } = open();
  await screen.findByText('Coffee');
  await press('Add Expense');
  await press('Count it anyway: Coffee');
  fireEvent.changeText(screen.getByLabelText('Amount'), '12');
  await act(async () => {});
  unmount();
  open();
  await screen.findByText('EUR 12');
  screen.getByText('Not saved yet');
});

test('an expense that was begun in words is in the money of the traveller, unless other was named', async () => {
  const backend = scriptBackend({
    [`GET ${PATH}.json`]: answer(),
    [`POST ${PATH}.json`]: [200, { expense: coffee }],
  });
  const begin = (begun: Partial<Written>) =>
    render(<TripExpensesSheet userId={1} tripId={5} begun={begun} visible onClose={() => {}} />);
  const inPesos = begin({ amount: '3', currency: '' });
  await press('Save');
  await screen.findByText('Enter the amount and currency');
  expect(screen.queryByText('EUR')).toBeNull();
  inPesos.unmount();
  begin({ amount: '3', description: 'coffee' });
  await screen.findByText('EUR');
  await press('Save');
  await screen.findByRole('button', { name: 'Add Expense' });
  expect(backend.calls.find(({ name }) => name.startsWith('POST'))).toMatchObject({
    body: { amount: 3, currency: 'EUR', description: 'coffee' },
  });
});

test('what was said without a network waits until it is saved or thrown away', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  scriptBackend();
  setNetwork({ connected: false, reachable: false });
  const say = (description: string) => ({ amount: '3,50', description });
  const sheet = (begun?: Partial<Written>) => (
    <TripExpensesSheet userId={1} tripId={5} begun={begun} visible onClose={() => {}} />
  );
  for (const words of ['Lunch', 'Taxi', 'Tram']) {
    const said = render(sheet(say(words)));
    await screen.findByDisplayValue(words);
    if (words === 'Tram') await press('Cancel');
    said.unmount();
  }
  const opened = render(sheet());
  await screen.findByText(/^You’re offline/);
  expect(screen.getAllByText(/^[A-Z]{3} 3\.50$/)).toHaveLength(2);
  await press('Edit: Lunch');
  await press('Save');
  await screen.findByText(/^Saved on this phone/);
  await screen.findByText('Not saved yet');
  expect(screen.queryByText('Tram')).toBeNull();
  opened.unmount();

  const { calls } = scriptBackend({
    [`GET ${PATH}.json`]: [answer(), answer(coffee), answer(coffee)],
    [`POST ${PATH}.json`]: ['lost', [201, { expense: coffee }]],
    [`PATCH ${PATH}/7.json`]: [200, { expense: coffee }],
  });
  setNetwork({ connected: true, reachable: true });
  await expenseSender.flush({ force: true });
  await expenseSender.flush({ force: true });
  const sent = calls.filter(({ name }) => name.startsWith('POST')).map(({ body }) => body);
  expect(sent).toMatchObject([{ description: 'Lunch' }, sent[0]]);

  // Somebody else on this phone sees nothing of it.
  render(<TripExpensesSheet userId={2} tripId={5} visible onClose={() => {}} />);
  await waitFor(() => expect(screen.queryByText('Taxi')).toBeNull());
  expect(await expenseOutbox.read()).toMatchObject([{ form: { description: 'Taxi' } }]);
});

test('what waits for the network counts in the sums, each in its money', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  const seen = { currency: 'EUR', by_category: { food: 3 }, total: 3, per_person: 1.5 };
  const list = { expenses: [coffee], summary: [seen], traveler_count: 2, display_currency: 'EUR' };
  scriptBackend({ [`GET ${PATH}.json`]: [[200, list], 'lost'] });
  open().unmount();
  await act(async () => {});
  setNetwork({ connected: false, reachable: false });
  for (const said of [
    { amount: '500', currency: 'EUR' },
    { amount: '500', currency: 'JPY' },
    { amount: '503', currency: 'JPY' },
  ]) {
    const view = render(
      <TripExpensesSheet userId={1} tripId={5} begun={said} visible onClose={() => {}} />,
    );
    await press('Save');
    await screen.findByRole('button', { name: 'Add Expense' });
    view.unmount();
  }
  const { unmount } = open();
  // In its category and in the total.
  expect(await screen.findAllByText('EUR 503')).toHaveLength(2);
  expect(screen.getAllByText('JPY 1003')).toHaveLength(2);
  screen.getByText('EUR 251.50');
  // There is no half a yen.
  screen.getByText('JPY 502');
  unmount();
  setNetwork({ connected: true, reachable: true });
});

test('the first expense of a trip is in the money of the traveller, also without a network', async () => {
  const warn = jest.spyOn(console, 'warn').mockImplementation();
  await session.signIn('token', { id: 1, preferred_currency: 'EUR' });
  scriptBackend();
  setNetwork({ connected: false, reachable: false });
  open(6);
  await screen.findByText(/^You’re offline/);
  await press('Add Expense');
  fireEvent.changeText(screen.getByLabelText('Amount'), '4');
  await press('Save');
  // In its category, in the total and in the list. Nobody knows yet who shares it.
  expect(await screen.findAllByText('EUR 4')).toHaveLength(3);
  expect(screen.queryByText(/^Per person/)).toBeNull();
  setNetwork({ connected: true, reachable: true });
  warn.mockRestore();
});

test('without the list one can try again, and what is wrong with an amount is said', async () => {
  const warn = jest.spyOn(console, 'warn').mockImplementation();
  scriptBackend({ [`GET ${PATH}.json`]: [[401, { error: 'no' }], answer()] });
  open();
  await screen.findByText(/^Your session expired/);
  expect(screen.queryByText(/^No expenses yet/)).toBeNull();
  await press('Try again');
  await screen.findByText(/^No expenses yet/);
  await press('Add Expense');
  fireEvent.changeText(screen.getByLabelText('Amount'), 'some');
  await press('Save');
  await screen.findByText('Enter the amount and currency');
  warn.mockRestore();
});
