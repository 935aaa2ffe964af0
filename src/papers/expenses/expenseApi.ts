import { apiFetchJSON } from '@/core/client/apiFetch';
import { apiPath } from '@/core/client/path';
import { appendFileToFormData } from '@/platform/files/formFile';
import type { FormFile } from '@/platform/files/formFile.types';
import type { TripDocument } from '@/records/tripDocument';
import type { ExpenseFields, TripExpense, TripExpenses } from '@/records/tripExpense';

const UPLOAD_TIMEOUT_MS = 120_000;

type Answer = { expense?: TripExpense | null } | null;

/** What was paid on one trip of the signed-in traveller. Changes answer the expense as it is now. */
export function expenseApi(userId: number, tripId: number) {
  const all = apiPath`/users/${userId}/user_trip_preferences/${tripId}/trip_expenses.json`;
  const one = (id: TripExpense['id']) =>
    apiPath`/users/${userId}/user_trip_preferences/${tripId}/trip_expenses/${id}.json`;
  const send = async (path: string, method: 'POST' | 'PATCH', body: object) =>
    (await apiFetchJSON<Answer>(path, { method, body: JSON.stringify(body) }))?.expense ?? null;

  return {
    async list(): Promise<TripExpenses> {
      const answer = await apiFetchJSON<Partial<TripExpenses> | null>(all);
      return {
        expenses: answer?.expenses ?? [],
        summary: answer?.summary ?? [],
        traveler_count: answer?.traveler_count || 1,
        display_currency: answer?.display_currency ?? null,
      };
    },

    create: (fields: ExpenseFields) => send(all, 'POST', fields),
    update: (id: TripExpense['id'], fields: ExpenseFields) => send(one(id), 'PATCH', fields),
    /** Counts one that was taken for a duplicate. */
    keep: (id: TripExpense['id']) => send(one(id), 'PATCH', { keep: true }),
    remove: (id: TripExpense['id']) => apiFetchJSON<unknown>(one(id), { method: 'DELETE' }),

    /** Counts a receipt that stands among the trip's documents. It is read afterwards. */
    analyze: (documentId: TripDocument['id']) =>
      send(all, 'POST', { trip_document_id: documentId }),

    /** This one is read afterwards, too. */
    async upload(receipt: FormFile): Promise<TripExpense | null> {
      const body = new FormData();
      await appendFileToFormData(body, 'file', receipt);
      const request = { method: 'POST', body, timeoutMs: UPLOAD_TIMEOUT_MS };
      return (await apiFetchJSON<Answer>(all, request))?.expense ?? null;
    },
  };
}
