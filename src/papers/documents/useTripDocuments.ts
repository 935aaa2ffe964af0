import { useEffect, useEffectEvent, useState } from 'react';

import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { endPresses } from '@/core/client/onePress';
import { whileCurrent } from '@/core/tools/latest';
import { usePolling } from '@/core/tools/usePolling';
import { useNetworkState } from '@/core/ui/useNetworkState';
import { useOnReconnect } from '@/core/ui/useOnReconnect';
import { files } from '@/platform/files/files';
import { network } from '@/platform/network/network';
import type { TripDocument, TripDocumentType } from '@/records/tripDocument';

import type { DocumentsOf } from './documentsApi';
import { documentTexts } from './documentTexts';
import { isAnalyzing } from './documentTypes';
import { chooseFileToSend } from './fileToSend';
import { keptDocuments } from './keptDocuments';
import { prefetchDocuments } from './localDocument';
import { tripDocuments } from './tripDocuments';

type Id = TripDocument['id'];
type TextKey = keyof typeof documentTexts.rows;

interface Listed {
  documents: TripDocument[];
  /** "copies": the backend is out of reach, and these are what the phone knows of. */
  state: 'loading' | 'listed' | 'copies' | 'failed';
}

const POLL_MS = 3000;
const POLLS = 40;

/** The backend's refusals come as a code that has a text here, or in words of their own. */
function uploadProblem(error: unknown): string {
  const said = getNetworkErrorMessage(error, 'upload_failed');
  const key = `trip_documents.${said}`;
  return Object.hasOwn(documentTexts.rows, key) ? documentTexts.t(key as TextKey) : said;
}

async function readList(of: DocumentsOf): Promise<Listed> {
  try {
    return { documents: await tripDocuments.list(of), state: 'listed' };
  } catch {
    const documents = await keptDocuments.list(of.tripId).catch(() => null);
    return { documents: documents ?? [], state: documents ? 'copies' : 'failed' };
  }
}

/** The papers of a trip for as long as their sheet is open, and what can be done with them. */
export function useTripDocuments({ userId, tripId }: DocumentsOf) {
  const of = { userId, tripId };
  const { online } = useNetworkState();
  const [{ documents, state }, setListed] = useState<Listed>({ documents: [], state: 'loading' });
  const [kept, setKept] = useState<ReadonlySet<Id>>(new Set());
  const [loads, setLoads] = useState(0);
  const [problem, setProblem] = useState<string | null>(null);
  const [cost, setCost] = useState<'queued' | 'duplicate' | null>(null);
  const [isUploading, setUploading] = useState(false);

  const change = (next: (documents: TripDocument[]) => TripDocument[]) =>
    setListed((before) => ({ ...before, documents: next(before.documents) }));
  const addKept = (ids: Id[]) => setKept((before) => new Set([...before, ...ids]));
  const fail = (key: TextKey) => setProblem(documentTexts.t(key));
  function reload(): void {
    setProblem(null);
    setListed((before) => ({ ...before, state: 'loading' }));
    setLoads((count) => count + 1);
  }

  const load = useEffectEvent(async (isCurrent: () => boolean) => {
    const listed = await readList(of);
    const findKept = () => keptDocuments.ids(tripId, listed.documents).catch(() => []);
    // Nobody reads for a moment that a paper isn't there.
    const found = listed.state === 'copies' ? await findKept() : [];
    if (!isCurrent()) return;
    // At once: what is uploaded while the phone looks for its copies stays in the list.
    setListed(listed);
    addKept(found);
    const ids = await findKept();
    if (isCurrent()) addKept(ids);
  });
  useEffect(() => whileCurrent((isCurrent) => void load(isCurrent)), [userId, tripId, loads]);
  useOnReconnect(() => {
    if (state === 'copies' || state === 'failed') reload();
  });

  const isReadOnly = !online || state === 'copies';
  // Polls answer new lists all the time. Only other documents are worth another run.
  const wanted = state === 'listed' && online ? documents.map(({ id }) => id).join() : '';
  const prefetch = useEffectEvent(async (isCurrent: () => boolean) => {
    const ids = await prefetchDocuments(of, documents, isCurrent).catch(() => []);
    if (isCurrent()) addKept(ids);
  });
  useEffect(() => {
    if (wanted) return whileCurrent((isCurrent) => void prefetch(isCurrent));
  }, [userId, tripId, wanted]);

  usePolling({
    interval: POLL_MS,
    maxAttempts: POLLS,
    enabled: documents.some(isAnalyzing),
    pollFn: async () => setListed({ documents: await tripDocuments.list(of), state: 'listed' }),
    onError: () => undefined,
  });

  async function upload(from: 'file' | 'photo', type: TripDocumentType): Promise<void> {
    setProblem(null);
    setCost(null);
    try {
      const file = await chooseFileToSend(from, 'document');
      if (!file) return;
      if (!network.state().online) {
        await files.remove(file.uri);
        return fail('trip_documents.offline_readonly');
      }
      setUploading(true);
      const answer = await tripDocuments.upload(of, file, type);
      const { document } = answer;
      if (!document) return reload();
      change((before) => [document, ...before.filter(({ id }) => id !== document.id)]);
      addKept(await keptDocuments.ids(tripId, [document]));
      if (answer.expense) setCost(answer.expense_duplicate ? 'duplicate' : 'queued');
    } catch (error) {
      setProblem(uploadProblem(error));
    } finally {
      setUploading(false);
    }
  }

  /** Answers whether the document has its new name. */
  async function rename(id: Id, name: string): Promise<boolean> {
    const trimmed = name.trim();
    if (!trimmed) fail('trip_documents.name_required');
    if (!trimmed) return false;
    setProblem(null);
    try {
      const renamed = await tripDocuments.rename(of, id, trimmed);
      if (!renamed) reload();
      else change((before) => before.map((one) => (one.id === renamed.id ? renamed : one)));
      return true;
    } catch {
      fail('trip_documents.rename_failed');
      return false;
    }
  }

  async function remove(id: Id): Promise<void> {
    setProblem(null);
    try {
      await tripDocuments.remove(of, id);
      void endPresses(documents.filter((one) => one.id === id));
      change((before) => before.filter((one) => one.id !== id));
    } catch {
      fail('trip_documents.delete_failed');
    }
  }

  return {
    documents,
    state,
    kept,
    isReadOnly,
    isUploading,
    problem,
    cost,
    addKept,
    /** The list is the phone's own though the backend may be there again. */
    canReload: online && (state === 'copies' || state === 'failed'),
    reload,
    upload,
    rename,
    remove,
    forgetProblem: () => setProblem(null),
    forgetCost: () => setCost(null),
  };
}

export type TripDocuments = ReturnType<typeof useTripDocuments>;
