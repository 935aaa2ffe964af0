import { apiFetchJSON, apiSend } from '@/core/client/apiFetch';
import { fileAsked, postOnce } from '@/core/client/onePress';
import { apiPath } from '@/core/client/path';
import { repeatable } from '@/core/client/repeatable';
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
  const add = async (body: object) => (await postOnce<Answer>(all, body))?.expense ?? null;
  const change = async (id: TripExpense['id'], body: object) => {
    const request = repeatable('PATCH', body);
    return (await apiFetchJSON<Answer>(one(id), request))?.expense ?? null;
  };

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

    /** The backend counts one of each `client_key`. */
    async create(
      fields: ExpenseFields & { expense_date: string; client_key: string },
    ): Promise<TripExpense | null> {
      const request = repeatable('POST', fields);
      return (await apiFetchJSON<Answer>(all, request))?.expense ?? null;
    },
    update: (id: TripExpense['id'], fields: ExpenseFields) => change(id, fields),
    /** Counts one that was taken for a duplicate. */
    keep: (id: TripExpense['id']) => change(id, { keep: true }),
    remove: (id: TripExpense['id']) => apiSend(one(id), { method: 'DELETE' }),

    /** Counts a receipt that stands among the trip's documents. It is read afterwards. */
    analyze: (documentId: TripDocument['id']) => add({ trip_document_id: documentId }),

    /** This one is read afterwards, too. */
    async upload(receipt: FormFile): Promise<TripExpense | null> {
      const body = new FormData();
      await appendFileToFormData(body, 'file', receipt);
      const content = await fileAsked(receipt.uri);
      const answer = await postOnce<Answer>(all, body, content, UPLOAD_TIMEOUT_MS);
      return answer?.expense ?? null;
    },
  };
}
