import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { createStateStore } from '@/core/tools/createStateStore';
import { stillWanted } from '@/core/tools/leaving';
import { files } from '@/platform/files/files';
import type { FormFile } from '@/platform/files/formFile.types';
import { network } from '@/platform/network/network';
import type { TripDocument } from '@/records/tripDocument';
import type { ExpenseFields, TripExpense, TripExpenses } from '@/records/tripExpense';

import { expenseApi } from './expenseApi';
import { NO_EXPENSES, sumsWith, withExpense } from './expenseAmounts';
import { canLoadAgain } from './expenseErrors';
import { type ExpenseFormValues, fieldsOfForm, laidOver } from './expenseForm';
import { expenseOutbox, expenseSender } from './expenseOutbox';
import { keptExpenses } from './keptExpenses';
import { loadFailureReason } from './loadFailureReason';
import { waitingExpense } from './waitingExpenses';

const LOAD_ERRORS = {
  offline: 'load_failed_offline',
  auth: 'load_failed_auth',
  server: 'load_failed',
} as const;

/** On a slow network an expense waits in the list, and goes on to the backend by itself. */
const PATIENCE_MS = 1500;

interface LedgerState extends TripExpenses {
  loading: boolean;
  /** A receipt is sent or an expense saved. */
  busy: boolean;
  /** A code that has a text, or what the backend says. */
  error: string | null;
}

/** What one trip has cost so far, while one looks at it. Only the backend changes it. */
export function openLedger(userId: number, tripId: number) {
  const api = expenseApi(userId, tripId);
  const store = createStateStore<LedgerState>(
    { ...NO_EXPENSES, loading: true, busy: false, error: null },
    { name: 'expenses' },
  );
  let asked = 0;
  /** Lists that were asked for up to here are older than what is shown. */
  let shown = 0;

  /** Two phones may correct different fields of one expense. */
  async function correct(id: TripExpense['id'], form: ExpenseFormValues, fields: ExpenseFields) {
    const latest = (await api.list()).expenses.find((one) => one.id === id);
    return api.update(id, (latest && fieldsOfForm(laidOver(latest, form))) ?? fields);
  }

  /** For the time without a network. */
  function keep(isWanted: () => boolean): void {
    const { expenses, summary, traveler_count, display_currency } = store.state;
    keptExpenses
      .keep(tripId, { expenses, summary, traveler_count, display_currency }, isWanted)
      .catch((error) => console.warn('[TripExpenses] not kept on the phone:', error));
  }

  async function ask(): Promise<void> {
    const mine = ++asked;
    const isWanted = stillWanted();
    const answer = await api.list();
    if (mine > shown) {
      shown = mine;
      const { error } = store.state;
      // One that was still on its way when the network went doesn't bring it back.
      const isOver = mine === asked && canLoadAgain(error);
      store.setState({ ...answer, loading: false, error: isOver ? null : error });
      keep(isWanted);
    } else if (store.state.loading) await ask();
  }

  /** What was seen last, until the backend answers. */
  async function recall(): Promise<void> {
    const kept = await keptExpenses.of(tripId).catch(() => null);
    if (kept && !shown) store.setState(kept);
  }

  function failed(error: unknown): (typeof LOAD_ERRORS)[keyof typeof LOAD_ERRORS] {
    const reason = loadFailureReason(error, { online: network.state().online });
    console.warn('[TripExpenses] load failed:', reason, error);
    return LOAD_ERRORS[reason];
  }

  async function load(): Promise<void> {
    store.setState({ loading: true, error: null });
    await Promise.all([recall(), ask().catch((error) => store.setState({ error: failed(error) }))]);
    store.setState({ loading: false });
  }

  const refresh = () => ask().catch(failed);

  function put(expense: TripExpense | null): void {
    shown = asked;
    if (expense) store.setState(withExpense(store.state, expense));
  }

  const sendSoon = (): void =>
    void expenseSender
      .flush()
      .catch((error) => console.warn('[TripExpenses] Sending failed:', error));

  /** Answers null while it waits on the phone. */
  async function add(form: ExpenseFormValues): Promise<TripExpense | null> {
    const delivery = await expenseOutbox.deliver(waitingExpense(tripId, form, false), PATIENCE_MS);
    if (delivery.kind === 'refused') throw delivery.error;
    if (delivery.kind === 'sent') return delivery.answer;
    sendSoon();
    return null;
  }

  /** Answers what is now at the backend, or null when it didn't come to that. */
  async function change<T extends TripExpense | null>(
    work: () => Promise<T>,
    wordsFor: (error: unknown) => string,
  ): Promise<{ expense: T } | null> {
    // A second tap on "Save" would count the same coffee twice.
    if (store.state.busy) return null;
    store.setState({ busy: true, error: null });
    const isWanted = stillWanted();
    try {
      const expense = await work();
      put(expense);
      if (expense) keep(isWanted);
      return { expense };
    } catch (error) {
      store.setState({ error: wordsFor(error) });
      return null;
    } finally {
      store.setState({ busy: false });
      // Also after a failure: another phone may have deleted it.
      void refresh();
    }
  }

  const uploadProblem = (error: unknown) => getNetworkErrorMessage(error, 'upload_failed');

  return {
    store,
    load,
    refresh,

    /** What has waited is at the backend now, or null: it was taken back. */
    arrived(expense: TripExpense | null): void {
      put(expense);
      // What is being changed looks for itself afterwards.
      if (!store.state.busy) void refresh();
    },

    /** What is being written is there again after the app was closed. */
    async keepDraft(form: ExpenseFormValues): Promise<void> {
      if (form.amount.trim() || form.description.trim())
        await expenseOutbox.put(waitingExpense(tripId, form, true));
      else await expenseOutbox.discard(({ client_key }) => client_key === form.key);
    },

    async throwAway(key: string): Promise<void> {
      await expenseOutbox.takeBack(({ client_key }) => client_key === key);
      sendSoon();
    },

    addDocument: (id: TripDocument['id']) => change(() => api.analyze(id), uploadProblem),

    /** `choose` answers a copy of the receipt, or null when the traveller changes their mind. */
    async addReceipt(choose: () => Promise<FormFile | null>): Promise<void> {
      const receipt = await choose().catch((error) => {
        store.setState({ error: uploadProblem(error) });
        return null;
      });
      if (!receipt) return;
      await change(() => api.upload(receipt), uploadProblem);
      await files.remove(receipt.uri).catch(() => undefined);
    },

    async save(form: ExpenseFormValues): Promise<{ expense: TripExpense | null } | null> {
      const fields = fieldsOfForm(form);
      if (!fields) {
        store.setState({ error: 'amount_required' });
        return null;
      }
      return change(
        () => (form.id === undefined ? add(form) : correct(form.id, form, fields)),
        (error) => getNetworkErrorMessage(error, 'save_failed'),
      );
    },

    keep: ({ id }: TripExpense) =>
      change(
        () => api.keep(id),
        () => 'keep_failed',
      ),

    async remove({ id }: TripExpense): Promise<void> {
      const isWanted = stillWanted();
      try {
        await api.remove(id);
      } catch {
        return store.setState({ error: 'delete_failed' });
      }
      shown = asked;
      const { expenses, summary } = store.state;
      const gone = expenses.find((one) => one.id === id);
      store.setState({
        expenses: expenses.filter((one) => one !== gone),
        summary: gone ? sumsWith(store.state, gone, -1) : summary,
        error: null,
      });
      keep(isWanted);
      void refresh();
    },
  };
}
