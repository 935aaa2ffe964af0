/*
 * Runs the ledger and its outbox against a scripted backend and checks what the traveller sees
 * when answers come late, get lost or are refused. A script gives the answers listed for one
 * request in their order, and 'lost' is a request that gets no answer. Some tests hold a list back
 * with a promise and let it go after a change, because the ledger has to tell old lists from new
 * ones. The outbox, its sender and the kept lists outlive a ledger, so a second ledger can show
 * what the first one left behind.
 */
import { scriptBackend } from '@/core/client/scriptedBackend';
import { session } from '@/core/session/session';
import { turns } from '@/core/session/turns.testkit';
import { setNetwork } from '@/platform/network/network.node';
import type { TripExpense } from '@/records/tripExpense';

import { formOfExpense, newExpenseForm } from './expenseForm';
import { openLedger } from './expenseLedger';
import { expenseOutbox, expenseSender, sentExpenses } from './expenseOutbox';
import { waitingExpense } from './waitingExpenses';

const PATH = '/users/1/user_trip_preferences/5/trip_expenses';
const expense = (id: number): TripExpense => ({ id, category: 'food', status: 'completed' });
const answer = (...ids: number[]) => [200, { expenses: ids.map(expense) }] as const;
beforeEach(() => session.signIn('token', { id: 1 }));
// What still waits would be sent again for ever, and Jest wouldn't end.
afterEach(async () => {
  await expenseOutbox.discard(() => true);
  await expenseSender.flush();
});

test('a list that was asked for before a change does not undo it', async () => {
  let answerOld = (_: ReturnType<typeof answer>) => {};
  // A promise runs its function at once, so answerOld is the real resolver from here on, and the
  // second list hangs until it is called.
  const old = new Promise<ReturnType<typeof answer>>((done) => (answerOld = done));
  const { names } = scriptBackend({
    [`GET ${PATH}.json`]: [answer(2, 1), old, answer(1), answer(3, 1)],
    [`DELETE ${PATH}/2.json`]: [204],
    [`POST ${PATH}.json`]: [201, { expense: expense(3) }],
  });
  const ledger = openLedger(1, 5);
  const shown = () => ledger.store.state.expenses.map(({ id }) => id);
  await ledger.load();
  const poll = ledger.refresh();
  // The held list is number 2. Removing sets `shown` to 2 and then asks for list 3, so number 2 is
  // no longer newer than what is shown and is dropped when it arrives.
  await ledger.remove(expense(2));
  answerOld(answer(2, 1));
  await poll;
  expect(shown()).toEqual([1]);

  // Two taps on "Save".
  const form = { ...newExpenseForm(null), amount: '5' };
  // The first save sets `busy` before it waits for anything, so the second finds it set and
  // answers null without a POST.
  await Promise.all([ledger.save(form), ledger.save(form)]);
  expect(shown()).toEqual([3, 1]);
  expect(names().filter((name) => name.startsWith('POST'))).toHaveLength(1);
});

test('who looks for the first time while something changes still gets the whole list', async () => {
  let answerOld = (_: ReturnType<typeof answer>) => {};
  const old = new Promise<ReturnType<typeof answer>>((done) => (answerOld = done));
  scriptBackend({
    [`GET ${PATH}.json`]: [old, 'lost', answer(3, 1)],
    [`POST ${PATH}.json`]: [201, { expense: expense(3) }],
  });
  jest.spyOn(console, 'warn').mockImplementation();
  const ledger = openLedger(1, 5);
  const first = ledger.load();
  // Saving makes the first list count as old, and the refresh after it is lost. As `loading` is
  // still true when the old list arrives, the ledger asks a third time instead of leaving the
  // traveller with expense 3 alone.
  await ledger.save({ ...newExpenseForm(null), amount: '5' });
  answerOld(answer(1));
  await first;
  expect(ledger.store.state).toMatchObject({ expenses: [{ id: 3 }, { id: 1 }], error: null });
});

test('a corrected description leaves the price that another phone has corrected', async () => {
  const paid = { ...expense(3), amount: 40, currency: 'EUR', description: '' };
  const { calls } = scriptBackend({
    [`GET ${PATH}.json`]: [200, { expenses: [{ ...paid, amount: 48 }] }],
    [`PATCH ${PATH}/3.json`]: [200, { expense: paid }],
  });
  // Before it sends, the ledger fetches the list and finds 48 where the form began with 40. The
  // form's own price is untouched, so 48 goes out beside the new description.
  await openLedger(1, 5).save({ ...formOfExpense(paid, null), description: 'Lunch' });
  expect(calls.find(({ name }) => name.startsWith('PATCH'))?.body).toEqual({
    category: 'food',
    amount: 48,
    currency: 'EUR',
    description: 'Lunch',
  });
});

test('who changes what another phone has deleted sees it gone, from the sums too', async () => {
  const sum = (total: number) => [{ currency: 'EUR', total }];
  const left = [200, { expenses: [expense(1)], summary: sum(10) }] as const;
  scriptBackend({
    [`GET ${PATH}.json`]: [[200, { expenses: [2, 1].map(expense), summary: sum(17) }], left, left],
    [`PATCH ${PATH}/2.json`]: [404, { error: 'This expense was deleted.' }],
  });
  const ledger = openLedger(1, 5);
  await ledger.load();
  // The second list no longer has the expense, so the form is sent as it stands and meets the 404.
  await ledger.save({ ...formOfExpense(expense(2), 'EUR'), amount: '99' });
  // save doesn't wait for the refresh it starts, which brings the third list. That refresh clears
  // load errors only, so the words of the backend stay.
  await turns();
  expect(ledger.store.state).toMatchObject({
    expenses: [{ id: 1 }],
    summary: sum(10),
    error: 'This expense was deleted.',
  });
});

test('an answer that was on its way doesn’t hide that the network is gone', async () => {
  let arrive!: (reply: ReturnType<typeof answer>) => void;
  const late = new Promise<ReturnType<typeof answer>>((done) => (arrive = done));
  scriptBackend({ [`GET ${PATH}.json`]: [late, 'lost'] });
  jest.spyOn(console, 'warn').mockImplementation();
  const ledger = openLedger(1, 5);
  const first = ledger.refresh();
  // This load is list 2 and fails. List 1 then arrives and is shown, since nothing newer was, but
  // only the latest request may clear the error.
  await ledger.load();
  arrive(answer(1));
  await first;
  expect(ledger.store.state).toMatchObject({
    expenses: [{ id: 1 }],
    error: 'load_failed_offline',
  });
});

test('what was seen once can be read without a network', async () => {
  scriptBackend({ [`GET ${PATH}.json`]: [answer(2, 1), 'lost'] });
  jest.spyOn(console, 'warn').mockImplementation();
  await openLedger(1, 5).load();
  const later = openLedger(1, 5);
  // The new ledger starts empty and its own list is lost, so the expenses have to come from what
  // the first one kept.
  await later.load();
  expect(later.store.state).toMatchObject({
    expenses: [{ id: 2 }, { id: 1 }],
    loading: false,
    error: 'load_failed_offline',
  });
});

test('what has waited and was sent while nobody looked counts without a network, too', async () => {
  // Kept lists are stored by trip, so a trip of its own keeps the expenses of trip 5 out of these
  // sums.
  const path = PATH.replace('/5/', '/6/');
  const paid = (id: number, amount: string) => ({ ...expense(id), amount, currency: 'EUR' });
  const first = [201, { expense: paid(3, '5') }] as const;
  scriptBackend({
    [`GET ${path}.json`]: 'lost',
    [`POST ${path}.json`]: [first, first, [201, { expense: paid(4, '2.50') }]],
    [`PATCH ${path}/3.json`]: [200, { expense: paid(3, '6') }],
  });
  jest.spyOn(console, 'warn').mockImplementation();
  async function sumAfter(form: ReturnType<typeof newExpenseForm>) {
    await expenseOutbox.put(waitingExpense(6, form, false));
    await expenseSender.flush();
    const { store, load } = openLedger(1, 6);
    await load();
    return [store.state.expenses.length, store.state.summary[0].total];
  }
  const form = { ...newExpenseForm(null), amount: '5' };
  expect(await sumAfter(form)).toEqual([1, 5]);
  // Its first answer was lost, and it was written anew.
  expect(await sumAfter({ ...form, amount: '6', waits: true })).toEqual([1, 6]);
  // The rewritten expense replaced its 5 by 6 rather than adding to it, so 6 and 2.50 make 8.5.
  expect(await sumAfter({ ...newExpenseForm(null), amount: '2.50' })).toEqual([2, 8.5]);
});

test('a price that was corrected just before a tunnel is right in it, in the sums too', async () => {
  const taxi = { ...expense(3), amount: 50, currency: 'EUR' };
  const list = [200, { expenses: [taxi], summary: [{ currency: 'EUR', total: 50 }] }] as const;
  scriptBackend({
    [`GET ${PATH}.json`]: [list, list, 'lost', 'lost'],
    [`PATCH ${PATH}/3.json`]: [200, { expense: { ...taxi, amount: 5 } }],
  });
  jest.spyOn(console, 'warn').mockImplementation();
  const ledger = openLedger(1, 5);
  await ledger.load();
  // The corrected answer takes the place of the old expense in list and sum, 50 becoming 5, and is
  // kept at once. The refresh that follows is lost and can't help.
  await ledger.save({ ...formOfExpense(taxi, null), amount: '5' });
  const later = openLedger(1, 5);
  await later.load();
  for (const { store } of [ledger, later])
    expect(store.state).toMatchObject({ expenses: [{ amount: 5 }], summary: [{ total: 5 }] });
});

test('one that is sent while the next is saved stays in sight', async () => {
  scriptBackend({
    [`GET ${PATH}.json`]: [answer(1), 'lost'],
    [`POST ${PATH}.json`]: [[201, { expense: expense(3) }], 'lost'],
  });
  jest.spyOn(console, 'warn').mockImplementation();
  const ledger = openLedger(1, 5);
  await ledger.load();
  const stop = sentExpenses.listen(({ expense: sent }) => ledger.arrived(sent));
  await expenseOutbox.put(waitingExpense(5, { ...newExpenseForm(null), amount: '4' }, false));
  // One POST brings expense 3 through the listener while the ledger is busy. The other is lost, so
  // save has no expense to add and must leave the list as it is.
  await Promise.all([expenseSender.flush(), ledger.save({ ...newExpenseForm(null), amount: '5' })]);
  stop();
  expect(ledger.store.state.expenses).toMatchObject([{ id: 3 }, { id: 1 }]);
});

test('what was deleted without an answer goes with the next press, from the sums too', async () => {
  const paid = (id: number, category: string, amount: string) => ({
    ...expense(id),
    category,
    amount,
    currency: 'EUR',
  });
  const sums = { currency: 'EUR', by_category: { food: 14, hotel: 80.1 }, total: 94.1 };
  scriptBackend({
    [`GET ${PATH}.json`]: [
      [
        200,
        {
          expenses: [paid(1, 'food', '4.00'), paid(2, 'food', '10.00'), paid(3, 'hotel', '80.10')],
          summary: [
            { ...sums, per_person: 47.05 },
            { currency: 'JPY', total: 500 },
          ],
          traveler_count: 2,
        },
      ],
      'lost',
      'lost',
      'lost',
    ],
    [`DELETE ${PATH}/3.json`]: ['lost', [404, { error: 'Expense not found' }]],
    [`DELETE ${PATH}/1.json`]: [204],
  });
  jest.spyOn(console, 'warn').mockImplementation();
  const ledger = openLedger(1, 5);
  await ledger.load();
  // Without an answer nobody knows whether it was deleted, so list and sums stay as they were.
  await ledger.remove(expense(3));
  expect(ledger.store.state).toMatchObject({
    error: 'delete_failed',
    summary: [{ total: 94.1 }, {}],
  });
  // The 404 now says that it is gone, which counts as deleted. 94.1 less 80.1 is 14, and the 4.00
  // of the next one leaves 10, or 5 for each of two travellers.
  await ledger.remove(expense(3));
  await ledger.remove(expense(1));
  const left = {
    expenses: [{ id: 2 }],
    summary: [{ by_category: { food: 10 }, total: 10, per_person: 5 }, { total: 500 }],
  };
  expect(ledger.store.state).toMatchObject({ ...left, error: null });
  // toMatchObject would let a leftover hotel entry pass; toEqual doesn't.
  expect(ledger.store.state.summary[0].by_category).toEqual({ food: 10 });

  const later = openLedger(1, 5);
  await later.load();
  expect(later.store.state).toMatchObject(left);
});

test('one that was thrown away goes from the backend too, if it had arrived and was written anew', async () => {
  jest.spyOn(console, 'warn').mockImplementation();
  const { names } = scriptBackend({
    [`POST ${PATH}.json`]: ['lost', [201, { expense: expense(3) }]],
    [`DELETE ${PATH}/3.json`]: [204],
  });
  const ledger = openLedger(1, 5);
  const form = { ...newExpenseForm(null), amount: '5' };
  await ledger.save(form);
  // Without a network the rewritten expense stays on the phone until it is thrown away.
  setNetwork({ connected: false, reachable: false });
  await ledger.save({ ...form, amount: '6', waits: true });
  await ledger.throwAway(form.key);
  setNetwork({ connected: true, reachable: true });
  await expenseSender.flush({ force: true });
  // The second POST repeats the key to learn the id under which the backend has the expense, and
  // the DELETE needs that id. No PATCH comes between, as undoing skips the new amount.
  expect(names().filter((name) => !name.startsWith('GET'))).toEqual([
    ...[`POST ${PATH}.json`, `POST ${PATH}.json`, `DELETE ${PATH}/3.json`],
  ]);
});

test.each<[what: string, answer: [status: number, body?: unknown], isLeft: boolean]>([
  ['that the backend refuses waits for the traveller', [422, { error: 'No' }], true],
  ['goes with its trip, which another phone has deleted', [404], false],
  ['stays where some network on the way answers with a page', [404, 'Hotel'], true],
])('an expense %s', async (_, answers, isLeft) => {
  jest.spyOn(console, 'warn').mockImplementation();
  scriptBackend({ [`POST ${PATH}.json`]: ['lost', answers] });
  const form = { ...newExpenseForm(null), amount: '5' };
  // The first POST is lost, so the expense waits in the outbox and meets the answer under test
  // when it is sent again.
  await openLedger(1, 5).save(form);
  await expenseSender.flush({ force: true });
  const left = await expenseOutbox.read();
  // A refused expense stays as a draft under the same key. Only the 404 without a page is taken to
  // mean that the trip is gone.
  expect(left.some(({ client_key }) => client_key === form.key)).toBe(isLeft);
});
