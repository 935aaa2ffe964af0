import { Hono } from 'hono';
import {
  type ExpenseFields,
  TRIP_EXPENSE_CATEGORIES,
  type TripExpense,
  type TripExpenses,
} from '../../src/records/tripExpense';
import type { Call, ServerEnv } from '../core/backend';
import { idParam, jsonBody, signedIn, textField, todayOf } from '../core/caller';
import { isDate } from '../core/dates';
import { once } from '../core/once';
import { notFound, Refusal } from '../core/refusal';
import { sentDocument } from '../documents/tripDocumentRoutes';
import { tripDocumentsOf } from '../documents/tripDocuments';
import { currencyFor, toCoin } from '../planner/guide/money';
import { ownTrip } from '../trips/tripAccess';
import { expenseRecord, expensesOf, type StoredExpense } from './expenses';
import { converted, summaryOf } from './sums';

/** What travellers have really paid on their own trips. */
export const expenseRoutes = new Hono<ServerEnv>();

const EXPENSES = '/users/:userId/user_trip_preferences/:preferenceId/trip_expenses';
const LONGEST_DESCRIPTION = 255;

const expenses = (call: Call) => expensesOf(call.get('backend'));
const homeCurrency = (call: Call) => currencyFor(signedIn(call).user.preferred_currency);

const ofTrip = (call: Call) => expenses(call).ofTrip(ownTrip(call).id, homeCurrency(call));

function answerFor(call: Call, expense: StoredExpense): TripExpense {
  const record = expenseRecord(call.get('backend'), expense);
  const { amount, currency } = expense;
  if (amount === undefined || !currency) return record;
  const shown = converted({ amount, currency }, homeCurrency(call));
  if (shown.currency === currency) return record;
  return { ...record, converted_amount: shown.amount, converted_currency: shown.currency };
}

function ownExpense(call: Call): StoredExpense {
  const id = idParam(call, 'expenseId');
  const expense = ofTrip(call).find((one) => one.id === id);
  if (!expense) throw notFound('Expense');
  return expense;
}

function fieldsIn(body: Record<string, unknown>): ExpenseFields {
  const currency = textField(body, 'currency').trim().toUpperCase();
  const amount = parseFloat(String(body.amount));
  if (!Number.isFinite(amount) || amount < 0 || !/^[A-Z]{3}$/.test(currency))
    throw new Refusal(422, 'amount_required');
  return {
    category: TRIP_EXPENSE_CATEGORIES.find((known) => known === body.category) ?? 'other',
    amount: toCoin(amount, currency),
    currency,
    description: textField(body, 'description').slice(0, LONGEST_DESCRIPTION),
  };
}

expenseRoutes.get(EXPENSES, (call) => {
  const { no_of_adults, no_of_kids } = ownTrip(call).record;
  const travelers = Math.max(1, (no_of_adults ?? 1) + (no_of_kids ?? 0));
  const all = ofTrip(call);
  const counted = all.flatMap(({ status, amount, currency, category = 'other' }) =>
    status === 'completed' && amount !== undefined && currency
      ? [{ amount, currency, category }]
      : [],
  );
  const answer: TripExpenses = {
    expenses: all.map((expense) => answerFor(call, expense)),
    summary: summaryOf(counted, homeCurrency(call), travelers),
    traveler_count: travelers,
    display_currency: homeCurrency(call),
  };
  return call.json(answer);
});

expenseRoutes.post(EXPENSES, once, async (call) => {
  const { id } = ownTrip(call);
  const created = (expense: StoredExpense) => call.json({ expense: answerFor(call, expense) }, 201);
  if (!call.req.header('Content-Type')?.startsWith('multipart/form-data')) {
    const body = await jsonBody(call);
    const client_key = textField(body, 'client_key');
    if ('trip_document_id' in body) {
      const document = tripDocumentsOf(call.get('backend')).find(id, Number(body.trip_document_id));
      if (!document) throw notFound('Document');
      return created(expenses(call).fromDocument(id, document));
    }
    const fields = fieldsIn(body);
    // It may have waited on the phone.
    const expense_date = isDate(body.expense_date) ? body.expense_date : todayOf(call);
    return created(
      expenses(call).add(id, { ...fields, client_key, expense_date, status: 'completed' }),
    );
  }
  const sent = await sentDocument(call);
  const document = tripDocumentsOf(call.get('backend')).add(id, { ...sent, docType: 'receipt' });
  return created(expenses(call).fromDocument(id, document));
});

expenseRoutes.patch(`${EXPENSES}/:expenseId`, async (call) => {
  const body = await jsonBody(call);
  const changes = body.keep === true ? {} : fieldsIn(body);
  // Whoever corrects an expense, or keeps it, wants it counted.
  const changed = { ...ownExpense(call), ...changes, status: 'completed', failure_reason: null };
  return call.json({ expense: answerFor(call, expenses(call).correct(changed as StoredExpense)) });
});

expenseRoutes.delete(`${EXPENSES}/:expenseId`, (call) => {
  const { tripId, id } = ownExpense(call);
  expenses(call).remove(tripId, id);
  return call.body(null, 204);
});
