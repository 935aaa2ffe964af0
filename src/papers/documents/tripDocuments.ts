import type { FormFile } from '@/platform/files/formFile.types';
import { files } from '@/platform/files/files';
import type { TripDocument, TripDocumentType } from '@/records/tripDocument';

import { documentsApi, type DocumentsOf } from './documentsApi';
import { keptDocuments } from './keptDocuments';

/** How often each trip's documents have been changed. */
const changes = new Map<number, number>();

async function change<T>({ tripId }: DocumentsOf, run: Promise<T>): Promise<T> {
  return run.finally(() => changes.set(tripId, (changes.get(tripId) ?? 0) + 1));
}

/** Copies on the phone follow what the backend has done. Their troubles undo nothing of it. */
const inStep = (step: Promise<unknown>): Promise<unknown> => step.catch(() => undefined);

/** The private papers of a trip, with the phone's copies kept in step. */
export const tripDocuments = {
  /** A list from before a change would take a new document away again: then it is asked for anew. */
  async list(of: DocumentsOf): Promise<TripDocument[]> {
    for (;;) {
      const before = changes.get(of.tripId);
      const isCurrent = () => changes.get(of.tripId) === before;
      const documents = await documentsApi.list(of);
      await inStep(keptDocuments.sync(of.tripId, documents, isCurrent));
      if (isCurrent()) return documents;
    }
  },

  /** Takes the file over. `document` is missing where the backend has taken it without saying more. */
  async upload(of: DocumentsOf, file: FormFile, type: TripDocumentType) {
    try {
      const answer = await change(of, documentsApi.upload(of, file, type));
      if (answer.document) await inStep(keptDocuments.keep(of.tripId, answer.document, file.uri));
      return answer;
    } finally {
      await inStep(files.remove(file.uri));
    }
  },

  async rename(of: DocumentsOf, id: TripDocument['id'], name: string) {
    const renamed = await change(of, documentsApi.rename(of, id, name));
    if (renamed) await inStep(keptDocuments.update(of.tripId, renamed));
    return renamed;
  },

  async remove(of: DocumentsOf, id: TripDocument['id']): Promise<void> {
    await change(of, documentsApi.remove(of, id));
    await inStep(keptDocuments.remove(of.tripId, id));
  },
};
