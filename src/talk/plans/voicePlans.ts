/*
 * Holds the trips planned by voice in a state store and keeps a saved copy, the newest first.
 * `begin` and `update` both go through `put`, which replaces the row, sorts again and saves in the
 * background. Rows read from storage are joined with those of this run, and ids known only from
 * storage are remembered, so that `wasCutOff` can tell an abandoned request from a fresh one.
 */
import { session } from '@/core/session/session';
import { createStateStore } from '@/core/tools/createStateStore';
import { keepStored } from '@/core/tools/keepStored';
import { storedValue } from '@/core/tools/stored';
import { clock } from '@/platform/clock/clock';

import type { VoicePlannedTrip } from './voicePlan.types';

/** By the turn that asked for the trip, the newest first. */
export type VoicePlanLinks = Readonly<Record<string, VoicePlannedTrip>>;

const MAX_LINKS = 100;
const PHASES: readonly unknown[] = ['starting', 'planning', 'planned', 'failed'];

/**
 * Mends or refuses a stored row. An unknown phase counts as `planned`, and a `planned` row without
 * a text `href` and a finite `tripId` is dropped, because it has nothing to open.
 */
function readRow(historyId: string, stored: Partial<VoicePlannedTrip> | null) {
  if (typeof stored !== 'object' || !stored) return null;
  const phase = PHASES.includes(stored.phase) ? stored.phase : 'planned';
  const canOpen = typeof stored.href === 'string' && Number.isFinite(stored.tripId);
  if (phase === 'planned' && !canOpen) return null;
  return { ...stored, historyId, phase, owned: !!stored.owned } as VoicePlannedTrip;
}

/**
 * The end of planning outranks its start: a row started at 100 and planned at 500 stands before
 * one started at 300. A row without either time goes last and is cut first.
 */
const timeOf = (row: VoicePlannedTrip) => row.plannedAt ?? row.startedAt ?? 0;

/**
 * The order lives in the key order of the object, which JavaScript keeps as inserted for keys that
 * don't read as whole numbers.
 */
const sorted = (rows: readonly VoicePlannedTrip[]): VoicePlanLinks =>
  Object.fromEntries(
    [...rows]
      .sort((a, b) => timeOf(b) - timeOf(a))
      .slice(0, MAX_LINKS)
      .map((row) => [row.historyId, row]),
  );

const stored = storedValue<VoicePlanLinks>({
  key: 'voice_planned_trips_v1',
  read: (value) =>
    sorted(
      Object.entries(value as VoicePlanLinks)
        .map(([historyId, row]) => readRow(historyId, row))
        .filter((row) => row !== null),
    ),
});

/** Whether a trip is still on its way. */
export const isPlanRunning = (row: VoicePlannedTrip | null | undefined): boolean =>
  row?.phase === 'starting' || row?.phase === 'planning';

export function createVoicePlans() {
  const store = createStateStore<{ links: VoicePlanLinks }>(
    { links: {} },
    { name: 'voicePlannedTrips' },
  );
  const ofEarlierRun = new Set<string>();
  const rows = () => Object.values(store.state.links);

  const kept = keepStored(stored, {
    join(before) {
      const { links } = store.state;
      // An id that is already in the store was begun in this run while storage was still being
      // read, so it isn't marked.
      for (const id of Object.keys(before ?? {})) if (!links[id]) ofEarlierRun.add(id);
      // Spread last, the rows of this run win over their stored copies.
      store.setState({ links: sorted(Object.values({ ...before, ...links })) });
    },
    current: () => store.state.links,
  });

  function put(row: VoicePlannedTrip): VoicePlannedTrip {
    store.setState({
      links: sorted([...rows().filter((one) => one.historyId !== row.historyId), row]),
    });
    // Nobody waits for the save. If it fails, the row still stands in the store.
    void kept
      .save()
      .catch((error) => console.warn('[voicePlannedTrips] could not save links:', error));
    return row;
  }

  return {
    store,
    rows,

    load: (): Promise<void> =>
      kept
        .load()
        .catch((error) => console.warn('[voicePlannedTrips] could not read links:', error)),

    /** The app was closed before the backend had the request. */
    wasCutOff: ({ historyId, phase, pollId }: VoicePlannedTrip): boolean =>
      ofEarlierRun.has(historyId) &&
      (phase === 'starting' || (phase === 'planning' && !Number.isFinite(pollId))),

    // The rows are sorted, so this finds the newest one that is running.
    running: (): VoicePlannedTrip | null => rows().find(isPlanRunning) ?? null,

    /** A plan of the same turn starts over. */
    begin(
      historyId: string,
      { query, label, isLong }: Pick<VoicePlannedTrip, 'query' | 'isLong'> & { label?: string },
    ): VoicePlannedTrip {
      // With the mark left on, the new `starting` row would count as cut off at the next `resume`.
      ofEarlierRun.delete(historyId);
      return put({
        historyId,
        phase: 'starting',
        query,
        label: label || query,
        isLong,
        startedAt: clock.now(),
        owned: false,
      });
    },

    /** Null when the plan is gone, such as with the account that asked for it. */
    update(historyId: string, patch: Partial<VoicePlannedTrip>): VoicePlannedTrip | null {
      const row = store.state.links[historyId];
      return row ? put({ ...row, ...patch }) : null;
    },

    /** Their trips were deleted. */
    async drop(isGone: (row: VoicePlannedTrip) => boolean): Promise<void> {
      // Rows that are still only in storage have to be in the store before they can be judged.
      await kept.load();
      store.setState({ links: sorted(rows().filter((row) => !isGone(row))) });
      await kept.save();
    },

    /** What is stored goes with the account. */
    forget: () => store.setState({ links: {} }),
  };
}

export const voicePlans = createVoicePlans();

session.onLeaving('account', { forget: voicePlans.forget });
