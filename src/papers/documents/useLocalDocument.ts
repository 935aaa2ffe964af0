import { useEffect, useEffectEvent, useState } from 'react';

import { whileCurrent } from '@/core/tools/latest';
import { useNetworkState } from '@/core/ui/useNetworkState';
import { files } from '@/platform/files/files';
import type { TripDocument } from '@/records/tripDocument';

import type { DocumentsOf } from './documentsApi';
import { documentViewerMode } from './documentTypes';
import { ensureLocalDocument } from './localDocument';

interface LocalDocument {
  state: 'loading' | 'ready' | 'failed';
  uri: string | null;
  /** What stands in it, when that is plain text. */
  text: string;
}

/** The phone's copy of a document, which is downloaded when there is none yet. */
export function useLocalDocument(
  { userId, tripId }: DocumentsOf,
  document: TripDocument,
  onReady: (id: TripDocument['id']) => void,
): LocalDocument {
  const [local, setLocal] = useState<LocalDocument>({ state: 'loading', uri: null, text: '' });
  const open = useEffectEvent(async (isCurrent: () => boolean) => {
    let uri: string | null = null;
    try {
      uri = await ensureLocalDocument({ userId, tripId }, document);
      if (!isCurrent()) return;
      onReady(document.id);
      const isText = documentViewerMode(document.content_type) === 'text';
      const text = isText ? await files.readText(uri) : '';
      if (isCurrent()) setLocal({ state: 'ready', uri, text });
    } catch {
      if (isCurrent()) setLocal({ state: 'failed', uri, text: '' });
    }
  });
  const { online } = useNetworkState();
  useEffect(() => whileCurrent((isCurrent) => void open(isCurrent)), [userId, tripId, document.id]);
  const openMissed = useEffectEvent((isCurrent: () => boolean) => {
    if (online && local.state === 'failed') void open(isCurrent);
  });
  // What wasn't here comes with the network.
  useEffect(() => whileCurrent(openMissed), [online]);
  return local;
}
