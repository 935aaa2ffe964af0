import { heldForUser } from '@/core/session/heldForUser';

import { posterCalls, type PosterScope } from './posterCalls';
import { createPosterDesk, type PosterDesk } from './posterDesk';
import { loadCachedSignature, saveCachedSignature } from './signatureCache';
import { storedTexts } from './writtenTexts';

const desks = heldForUser<PosterDesk>();

/** The desk of a trip or of a day: the same for as long as its traveller is signed in. */
export function posterDeskOf(scope: PosterScope): PosterDesk {
  const { userId, tripId, kind, id } = scope;
  const name = kind === 'utp' ? String(tripId) : `${tripId}:${id}`;
  return desks(`${userId} ${kind} ${id}`, () =>
    createPosterDesk(posterCalls(scope), {
      texts: {
        get: () => storedTexts.get(name),
        set: (texts) => storedTexts.set(name, texts),
      },
      signature: { get: loadCachedSignature, set: saveCachedSignature },
    }),
  );
}
