/*
 * Keeps the notices that say an upcoming trip still lacks something, and remembers which of them
 * were dismissed. Both lists live in a store that screens read and in storage that outlasts the
 * app. The functions that post, dismiss or drop first wait for `loadNotices`, then work out new
 * lists from the state and hand them to `putNotices` or `putDismissed`, which change the store
 * before they write. A notice is known by its trip and milestone together, so a trip can be told
 * of again when it comes closer.
 */
import { session } from '@/core/session/session';
import { createStateStore } from '@/core/tools/createStateStore';
import { storedValue } from '@/core/tools/stored';
import { clock } from '@/platform/clock/clock';

/** How close a trip is. Each is told once. */
export type Milestone = 'window' | '3d' | '1d' | 'day0';

export interface ReadinessNotice {
  /** The trip check's, see `tripCheckId`. */
  id: string;
  tripId: number;
  tripName: string;
  milestone: Milestone;
  createdAt: number;
  seen: boolean;
}

type DismissedCheck = Pick<ReadinessNotice, 'id' | 'tripName'>;

interface NoticeState {
  /** Newest first. */
  notices: ReadinessNotice[];
  /** The traveller came from a reminder, to see the notice. */
  focusRequestedAt: number | null;
  /** Newest first. */
  dismissedIds: string[];
  /** On the Voice tab, which offers to take it back. */
  justDismissed: DismissedCheck | null;
  loaded: boolean;
}

/**
 * Both lists have the newest first, so cutting them at the limit drops the oldest.
 */
const MOST_NOTICES = 10;
const MOST_DISMISSED = 50;

const storedNotices = storedValue<ReadinessNotice[]>({
  key: 'trip_readiness_notices_v1',
  // Entries of the wrong shape are left out one by one, so a damaged one doesn't cost the others;
  // a value that is no list counts as nothing stored.
  read: (value) =>
    Array.isArray(value)
      ? value.filter((one) => typeof one?.id === 'string' && typeof one.tripId === 'number')
      : null,
});
const storedDismissed = storedValue<string[]>({
  key: 'trip_readiness_dismissed_checks_v1',
  read: (value) => (Array.isArray(value) ? value.filter((one) => typeof one === 'string') : null),
});

const NONE: NoticeState = {
  notices: [],
  focusRequestedAt: null,
  dismissedIds: [],
  justDismissed: null,
  loaded: false,
};
const store = createStateStore(NONE, { name: 'ReadinessNotices' });
/**
 * Holds the one load of this account. It is a promise and not a flag, so that callers who come
 * during the load can wait for it.
 */
let loading: Promise<void> | null = null;

session.onLeaving('account', {
  forget() {
    // Without this the next account would count as loaded and its stored notices would not be
    // read.
    loading = null;
    store.replaceState(NONE);
  },
});

/**
 * The limits are tested from the nearest up: 0 and less give `day0`, 1 gives `1d`, 2 and 3 give
 * `3d`, and 4 or more give `window`.
 */
const milestoneFor = (daysUntil: number): Milestone =>
  daysUntil <= 0 ? 'day0' : daysUntil <= 1 ? '1d' : daysUntil <= 3 ? '3d' : 'window';

/**
 * Trip 12 in five days and in four days both give `12:window`, which is what keeps a milestone
 * from being told twice.
 */
export const tripCheckId = (tripId: number, daysUntil: number): string =>
  `${tripId}:${milestoneFor(daysUntil)}`;

export const isTripCheckDismissed = (id: string): boolean => store.state.dismissedIds.includes(id);

async function load(): Promise<void> {
  const read = Promise.all([storedNotices.get(), storedDismissed.get()]);
  // If either read fails, both lists count as empty and the load still completes, so nobody waits
  // in vain.
  const [notices, dismissedIds] = await read.catch(() => [null, null]);
  // The state is taken after the reads, so what was added meanwhile is kept, goes first and wins
  // over a stored notice with the same id.
  const { notices: now, dismissedIds: dismissedNow } = store.state;
  const isKnown = (id: string) => now.some((notice) => notice.id === id);
  store.setState({
    notices: [...now, ...(notices ?? []).filter(({ id }) => !isKnown(id))].slice(0, MOST_NOTICES),
    dismissedIds: [...new Set([...dismissedNow, ...(dismissedIds ?? [])])].slice(0, MOST_DISMISSED),
    loaded: true,
  });
}

/** Once; later calls wait for the first. */
const loadNotices = (): Promise<void> => (loading ??= load());

function putNotices(notices: ReadinessNotice[]): Promise<void> {
  store.setState({ notices });
  // A failed write is swallowed: the new list holds while the app runs, and callers don't have to
  // handle an error.
  return storedNotices.set(notices).catch(() => undefined);
}

function putDismissed(dismissedIds: string[], justDismissed: DismissedCheck | null): Promise<void> {
  store.setState({ dismissedIds, justDismissed });
  return storedDismissed.set(dismissedIds).catch(() => undefined);
}

/** Answers the notice when there is something new to tell. */
export async function maybePostNotice({
  id: tripId,
  name,
  daysUntil,
  somethingMissing,
}: {
  id: number;
  name: string;
  daysUntil: number;
  somethingMissing: boolean;
}): Promise<ReadinessNotice | null> {
  await loadNotices();
  const id = tripCheckId(tripId, daysUntil);
  // Read after the load; otherwise stored notices and dismissals would be missed. A dismissal
  // blocks its own milestone only: after `12:3d` was dismissed, `12:1d` can still be posted.
  const { notices } = store.state;
  if (!somethingMissing || isTripCheckDismissed(id) || notices.some((one) => one.id === id))
    return null;
  const milestone = milestoneFor(daysUntil);
  const notice = { id, tripId, tripName: name, milestone, createdAt: clock.now(), seen: false };
  await putNotices([notice, ...notices].slice(0, MOST_NOTICES));
  return notice;
}

export async function markNoticesSeen(): Promise<void> {
  const { notices } = store.state;
  // Nothing is written or published when all were seen already.
  if (notices.some(({ seen }) => !seen))
    await putNotices(notices.map((notice) => ({ ...notice, seen: true })));
}

/** `fromVoiceTab`: where it can be taken back at once. */
export async function dismissTripCheck(
  { id, tripName }: DismissedCheck,
  { fromVoiceTab = false } = {},
): Promise<void> {
  await loadNotices();
  // A check dismissed again moves to the front instead of standing there twice. A dismissal from
  // elsewhere leaves the one on the Voice tab as it was.
  const { dismissedIds, justDismissed } = store.state;
  await putDismissed(
    [id, ...dismissedIds.filter((one) => one !== id)].slice(0, MOST_DISMISSED),
    fromVoiceTab ? { id, tripName } : justDismissed,
  );
}

/**
 * Works from the state in memory, which the dismissal before it has loaded. The offer to undo goes
 * only if it was for this check.
 */
export function undoDismissTripCheck(id: string): Promise<void> {
  const { dismissedIds, justDismissed } = store.state;
  return putDismissed(
    dismissedIds.filter((one) => one !== id),
    justDismissed?.id === id ? null : justDismissed,
  );
}

/** The trip was deleted. */
export async function dropTripNotices(tripId: number): Promise<void> {
  await loadNotices();
  const { notices, dismissedIds } = store.state;
  await putNotices(notices.filter((notice) => notice.tripId !== tripId));
  // The colon belongs to the prefix: `1:` doesn't match `12:window`, so dropping trip 1 leaves
  // trip 12 alone.
  await putDismissed(
    dismissedIds.filter((id) => !id.startsWith(`${tripId}:`)),
    null,
  );
}

/** The one to show. With the newest check of a trip its older ones are dismissed too. */
export function getLatestNotice(): ReadinessNotice | undefined {
  const { notices, justDismissed } = store.state;
  // Trips whose dismissed notice was passed on the way from newest to oldest. With `12:1d`
  // dismissed, 12 is put in here and the older `12:3d` is skipped, though nobody dismissed it.
  const settled = new Set<number>();
  return notices.find(({ id, tripId }) => {
    // Must come before the dismissal test, or the row with the offer to undo would vanish at once.
    if (id === justDismissed?.id) return true;
    if (isTripCheckDismissed(id)) settled.add(tripId);
    return !settled.has(tripId);
  });
}

export const clearJustDismissed = (): void => store.setState({ justDismissed: null });
export const requestNoticeFocus = (): void => store.setState({ focusRequestedAt: clock.now() });
export const clearNoticeFocus = (): void => store.setState({ focusRequestedAt: null });

export const getNotices = store.getState;
export const subscribeToNotices = store.subscribeVoid;
