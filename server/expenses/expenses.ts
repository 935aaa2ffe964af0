/*
 * Keeps the costs of trips in a table of its own and decides which of them count, so that one
 * payment isn't added up twice. An expense made from a document starts as pending and is read when
 * the trip's expenses are next listed. It then becomes completed, duplicate or failed, or stays
 * pending while the document itself is still being analysed. Correcting or removing an expense
 * looks through the duplicates again, because the one they repeated may have changed. Loading the
 * module also sets two functions on the shared ledger object.
 */
import type { ExpenseFields, TripExpense } from '../../src/records/tripExpense';
import type { TripDocument } from '../../src/records/tripDocument';
import type { Backend } from '../core/backend';
import { stateOf } from '../core/stateOf';
import { tripTables } from '../core/tripTables';
import { ledger } from '../documents/ledger';
import { tripDocumentsOf } from '../documents/tripDocuments';
import { paidBy, readReceipt } from './readReceipt';

/**
 * The expense fields are partial because a pending receipt has no amount or currency until it has
 * been read.
 */
export interface StoredExpense extends Partial<ExpenseFields> {
  id: number;
  tripId: number;
  documentId: number | null;
  status: TripExpense['status'];
  failure_reason?: string | null;
  merchant?: string | null;
  expense_date?: string | null;
  client_key?: string;
}

/**
 * The three ids are columns so that queries can use them. Everything else about an expense sits in
 * doc as JSON, so a new field needs no new column.
 */
interface Row {
  id: number;
  trip_id: number;
  document_id: number | null;
  doc: string;
}

export const expensesOf = stateOf(openExpenses);

function openExpenses(backend: Backend) {
  const { database } = backend;
  tripTables.add('trip_expenses');
  // In SQLite two nulls don't clash in a UNIQUE constraint, so a trip can hold many expenses
  // without a document but one for each document.
  database.run(`CREATE TABLE IF NOT EXISTS trip_expenses (
    id INTEGER PRIMARY KEY, trip_id INTEGER NOT NULL, document_id INTEGER, doc TEXT NOT NULL,
    UNIQUE (trip_id, document_id))`);

  // The ids are written after the parsed JSON, so the columns win if both should hold one.
  const expenseOf = ({ id, trip_id, document_id, doc }: Row): StoredExpense => ({
    ...(JSON.parse(doc) as Omit<StoredExpense, 'id' | 'tripId' | 'documentId'>),
    id,
    tripId: trip_id,
    documentId: document_id,
  });
  const all = (tripId: number) =>
    database
      .all<Row>('SELECT * FROM trip_expenses WHERE trip_id = ? ORDER BY id DESC', tripId)
      .map(expenseOf);

  // Writes the whole expense: a field left out is gone afterwards. REPLACE also removes another
  // row with the same trip and document, and the values must follow the order of the columns.
  function put(expense: StoredExpense): StoredExpense {
    const { id, tripId, documentId, ...doc } = expense;
    const values = [id, tripId, documentId, JSON.stringify(doc)];
    database.run('INSERT OR REPLACE INTO trip_expenses VALUES (?, ?, ?, ?)', ...values);
    return expense;
  }

  /** The same sum, and on receipts at the same place on the same day, as far as both say so. */
  const isCounted = (expense: StoredExpense) =>
    all(expense.tripId).some(
      (other) =>
        other.id !== expense.id &&
        other.status === 'completed' &&
        other.amount === expense.amount &&
        other.currency === expense.currency &&
        (!other.documentId ||
          (['merchant', 'expense_date'] as const).every(
            (field) => !other[field] || !expense[field] || other[field] === expense[field],
          )),
    );

  function read(expense: StoredExpense, homeCurrency: string): void {
    const documents = tripDocumentsOf(backend);
    const document = documents.find(expense.tripId, expense.documentId!);
    // Nothing is written here, so the expense stays pending and the next listing tries again.
    if (document?.analysis_status === 'pending') return;
    const found = document && readReceipt(documents.textOf(document), homeCurrency);
    if (!found) {
      // A failed expense isn't tried again by listing, which picks up pending ones alone.
      put({ ...expense, status: 'failed', failure_reason: document ? 'not_expense' : 'gone' });
      return;
    }
    const done: StoredExpense = { ...expense, ...found, status: 'completed' };
    // Of two receipts over 42 EUR from one shop and day, the first read finds no completed match
    // and is completed. The second finds that one and becomes a duplicate.
    put(isCounted(done) ? { ...done, status: 'duplicate' } : done);
  }

  /** What a duplicate was taken for may be deleted or corrected. Then it is what was paid. */
  function countAgain(tripId: number): void {
    const duplicates = all(tripId).filter(({ status }) => status === 'duplicate');
    // The list comes with the highest id first, so reversing it starts with the oldest. isCounted
    // asks the table anew in each round: if the original of two equal duplicates is deleted, the
    // older one is completed and the younger then still has a match.
    for (const one of duplicates.reverse())
      if (!isCounted(one)) put({ ...one, status: 'completed' });
  }

  return {
    /** As its traveller has corrected it. */
    correct(expense: StoredExpense): StoredExpense {
      // Has to be stored before the duplicates are looked at, since they are compared with what
      // the table holds.
      put(expense);
      countAgain(expense.tripId);
      return expense;
    },

    /** The newest first. Receipts that are due are read now, the oldest first: it is the one that counts. */
    ofTrip(tripId: number, homeCurrency: string): StoredExpense[] {
      // Reading a document may find one more receipt.
      tripDocumentsOf(backend).ofTrip(tripId);
      const waiting = all(tripId).filter(({ status }) => status === 'pending');
      for (const expense of waiting.reverse()) read(expense, homeCurrency);
      // Loaded afresh, because reading has changed rows since the list of waiting ones was made.
      return all(tripId);
    },

    // The status is stored as the caller gives it. If it is completed, a receipt of the same sum
    // that is read later becomes the duplicate.
    add: (tripId: number, expense: Omit<StoredExpense, 'id' | 'tripId' | 'documentId'>) =>
      put({ ...expense, id: database.newId(), tripId, documentId: null }),

    /** Of one document there is one expense. */
    fromDocument: (tripId: number, { id }: TripDocument): StoredExpense =>
      all(tripId).find(({ documentId }) => documentId === Number(id)) ??
      put({ id: database.newId(), tripId, documentId: Number(id), status: 'pending' }),

    /** The very same paper counts among the costs already. */
    hasSame(tripId: number, { id }: TripDocument): boolean {
      const { content } = tripDocumentsOf(backend);
      const paper = content(id);
      // Expenses without a document have nothing to compare. The document's own expense is left
      // out, or each paper would match itself.
      return all(tripId).some(
        ({ documentId }) =>
          documentId && documentId !== Number(id) && content(documentId).equals(paper),
      );
    },

    remove(tripId: number, id: number): void {
      // Asking for the trip as well keeps an id that belongs to another trip from being deleted.
      database.run('DELETE FROM trip_expenses WHERE trip_id = ? AND id = ?', tripId, id);
      countAgain(tripId);
    },
  };
}

/** As the app reads it, but for what depends on who asks. */
export function expenseRecord(backend: Backend, expense: StoredExpense): TripExpense {
  // The two ids are taken out, and the document goes in whole instead. The defaults stand before
  // the stored fields, so they show just where nothing was stored.
  const { tripId, documentId, ...record } = expense;
  return {
    category: 'other',
    description: '',
    ...record,
    trip_document: documentId ? tripDocumentsOf(backend).find(tripId, documentId) : null,
  };
}

// Asking for the count also creates the pending expense if the document has none yet.
ledger.count = (backend, tripId, document) => ({
  expense: expenseRecord(backend, expensesOf(backend).fromDocument(tripId, document)),
  expense_duplicate: expensesOf(backend).hasSame(tripId, document),
});
ledger.paidBy = paidBy;
