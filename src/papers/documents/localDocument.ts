import { folder } from '@/core/tools/folder';
import { stillWanted } from '@/core/tools/leaving';
import { files } from '@/platform/files/files';
import { randomUUID } from '@/platform/storage/uuid';
import type { TripDocument } from '@/records/tripDocument';

import { documentsApi, type DocumentsOf, type Paper } from './documentsApi';
import { keptDocuments } from './keptDocuments';

const PREFETCH_BUDGET_BYTES = 50 * 1024 * 1024;

/** A document that is opened while it is being fetched ahead comes only once. */
const underWay = new Map<string, Promise<string>>();

async function download(of: DocumentsOf, document: Paper): Promise<string> {
  const kept = await keptDocuments.uri(of.tripId, document.id);
  if (kept) return kept;
  const isWanted = stillWanted();
  // Half of a passport is never taken for a whole one: only what has arrived moves to its place.
  const half = `${folder('cache')}/document-${randomUUID()}`;
  try {
    await files.makeDirectory(folder('cache'));
    await documentsApi.download(of, document, half);
  } catch (error) {
    await files.remove(half).catch(() => undefined);
    throw error;
  }
  return keptDocuments.keep(of.tripId, document, half, isWanted);
}

/** A file of the phone with the document: its copy, or else it is downloaded and kept. */
export function ensureLocalDocument(of: DocumentsOf, document: Paper): Promise<string> {
  const key = `${of.userId}/${of.tripId}/${document.id}`;
  const running = underWay.get(key) ?? download(of, document).finally(() => underWay.delete(key));
  underWay.set(key, running);
  return running;
}

/** Fetches what isn't on the phone yet, one after another. Answers which documents are there then. */
export async function prefetchDocuments(
  of: DocumentsOf,
  documents: readonly TripDocument[],
  shouldContinue: () => boolean = () => true,
): Promise<TripDocument['id'][]> {
  const there = new Set(await keptDocuments.ids(of.tripId, documents));
  let bytes = 0;
  for (const document of documents) {
    if (!shouldContinue()) break;
    const size = document.byte_size ?? 0;
    if (there.has(document.id) || bytes + size > PREFETCH_BUDGET_BYTES) continue;
    try {
      await ensureLocalDocument(of, document);
      bytes += size;
      there.add(document.id);
    } catch {
      // It is fetched when it is opened.
    }
  }
  return documents.map(({ id }) => id).filter((id) => there.has(id));
}
