import { apiFetchJSON } from '@/core/client/apiFetch';
import { apiPath } from '@/core/client/path';
import { session } from '@/core/session/session';
import { createStateStore } from '@/core/tools/createStateStore';
import { clock } from '@/platform/clock/clock';

export type VoteType = 'up' | 'down';

/** What travellers think of a place, in numbers. */
export interface DestinationInteractionsData {
  upVotes: number;
  downVotes: number;
  /** The traveller's own. */
  userVote: VoteType | null;
  commentCount: number;
}

const EMPTY_INTERACTIONS: DestinationInteractionsData = {
  upVotes: 0,
  downVotes: 0,
  userVote: null,
  commentCount: 0,
};
const BULK_CHUNK_SIZE = 50;
const INTERACTIONS_CACHE_TTL_MS = 60_000;

interface Request {
  answer: Promise<DestinationInteractionsData>;
  resolve: (data: DestinationInteractionsData) => void;
}
interface VoteEntry {
  up_votes_count?: number;
  down_votes_count?: number;
  current_user_vote?: { vote_type: VoteType } | null;
}

/** By the place's id. All bars of a place show the same. */
export const interactions = createStateStore<
  Readonly<Record<number, DestinationInteractionsData | undefined>>
>({}, { name: 'DestinationInteractions' });

/** When the numbers of a place were heard, as long as they may be used again. */
const heard = new Map<number, number>();
let pending = new Map<number, Request>();
const inFlight = new Map<number, Request>();

/** Null when the backend has no answer, which is not the same as an empty one. */
async function fetchBulk<T>(endpoint: string, field: string, ids: number[]) {
  try {
    const path = `/destinations/${endpoint}` + apiPath`?ids=${ids.join(',')}`;
    const answer = await apiFetchJSON<Record<string, Record<string, T | undefined>> | null>(path);
    return answer?.[field] ?? {};
  } catch (error) {
    console.warn(`[destinationInteractions] ${endpoint} failed:`, error);
    return null;
  }
}

async function fetchChunk(ids: number[]) {
  const [votes, counts] = await Promise.all([
    fetchBulk<VoteEntry>('bulk_votes', 'votes', ids),
    fetchBulk<number>('bulk_comment_counts', 'comment_counts', ids),
  ]);
  return ids.map((id) => {
    const vote = votes?.[id];
    const known = interactions.state[id] ?? EMPTY_INTERACTIONS;
    const data: DestinationInteractionsData = {
      ...known,
      ...(votes && {
        upVotes: vote?.up_votes_count ?? 0,
        downVotes: vote?.down_votes_count ?? 0,
        userVote: vote?.current_user_vote?.vote_type ?? null,
      }),
      ...(counts && { commentCount: counts[id] ?? 0 }),
    };
    return { id, data, isWhole: !!votes && !!counts };
  });
}

/** A day lists many stops at once: their numbers are asked for together. */
async function flush(): Promise<void> {
  const asked = pending;
  pending = new Map();
  const ids = [...asked.keys()];
  for (const [id, request] of asked) inFlight.set(id, request);
  const chunks = Array.from({ length: Math.ceil(ids.length / BULK_CHUNK_SIZE) }, (_, i) =>
    fetchChunk(ids.slice(i * BULK_CHUNK_SIZE, (i + 1) * BULK_CHUNK_SIZE)),
  );
  const answers = (await Promise.all(chunks)).flat();
  const now = clock.now();
  // The traveller may have voted, or be another one, since they were asked for.
  const valid = answers.filter(({ id }) => inFlight.get(id) === asked.get(id));
  for (const { id, isWhole } of valid) {
    inFlight.delete(id);
    if (isWhole) heard.set(id, now);
  }
  interactions.setState(Object.fromEntries(valid.map(({ id, data }) => [id, data])));
  for (const { id, data } of answers) asked.get(id)!.resolve(data);
}

/** The numbers of a place, at most a minute old. Without an answer they are as they were, or zero. */
export function requestDestinationInteractions(id: number): Promise<DestinationInteractionsData> {
  if (!Number.isInteger(id) || id <= 0) return Promise.resolve(EMPTY_INTERACTIONS);
  const known = interactions.state[id];
  if (known && clock.isWithin(INTERACTIONS_CACHE_TTL_MS, heard.get(id) ?? -Infinity))
    return Promise.resolve(known);
  const running = pending.get(id) ?? inFlight.get(id);
  if (running) return running.answer;
  if (!pending.size) clock.after(0, () => void flush());
  let resolve!: Request['resolve'];
  const answer = new Promise<DestinationInteractionsData>((done) => (resolve = done));
  pending.set(id, { answer, resolve });
  return answer;
}

/** They are asked for anew next time, and what is on its way no longer counts. */
export function invalidateDestinationInteractions(id: number): void {
  heard.delete(id);
  inFlight.delete(id);
}

// The traveller's own votes are among them.
session.onUserChanged(() => {
  heard.clear();
  inFlight.clear();
  interactions.replaceState({});
});
