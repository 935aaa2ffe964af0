import { session } from '@/core/session/session';

import { posterCalls, type PosterScope } from './posterCalls';
import { createPosterDesk, type PosterDesk } from './posterDesk';
import { loadCachedSignature, saveCachedSignature } from './signatureCache';
import { storedTexts } from './writtenTexts';

const desks = new Map<string, PosterDesk>();

session.onChanged((now, before) => {
  if (now.user?.id !== before.user?.id) desks.clear();
});

/** The desk of a trip or of a day: the same for as long as its traveller is signed in. */
export function posterDeskOf(scope: PosterScope): PosterDesk {
  const { userId, tripId, kind, id } = scope;
  const key = `${userId} ${kind} ${id}`;
  const known = desks.get(key);
  if (known) return known;
  const name = kind === 'utp' ? String(tripId) : `${tripId}:${id}`;
  const desk = createPosterDesk(posterCalls(scope), {
    texts: {
      get: () => storedTexts.get(name),
      set: (texts) => storedTexts.set(name, texts),
    },
    signature: { get: loadCachedSignature, set: saveCachedSignature },
  });
  desks.set(key, desk);
  return desk;
}
