import { createStateStore } from '@/core/tools/createStateStore';
import { clock } from '@/platform/clock/clock';
import type { TripDraft } from '@/records/draft';
import type { UserTrip } from '@/records/trip';

import { resolveDraftDays } from '../draft/draftDays';
import { finishingTaskDays, isDraftFinishing } from '../draft/finishing';
import { hasUnsavedDraft } from '../draft/modifyMode';

type Data = { draft: TripDraft | null; preference: UserTrip | null };

interface DayCardsState {
  /** Positions of the days that are open. */
  expanded: ReadonlySet<number>;
  routeOpen: boolean;
  /** The number of the day that stands out for a moment. */
  pulseDay: number | null;
  /** The position of a day to bring into view. Another object brings it there again. */
  goal: { position: number } | null;
}

const REVEAL_MS = 350;
const PULSE_MS = 600;

/** Days that the draft doesn't have are left out. */
function positionsOf(numbers: readonly number[] | undefined, { draft, preference }: Data) {
  const { days } = resolveDraftDays(draft, preference);
  return (Array.isArray(numbers) ? numbers : []).flatMap(
    (number) => days.find(({ day }) => day === number)?.position ?? [],
  );
}

/** Which days are open when the screen opens: those with unsaved changes, or else this one. */
function daysToOpen(data: Data, other: number): { expanded: Set<number>; routeOpen: boolean } {
  const written = positionsOf(finishingTaskDays(data.draft), data);
  const isUnsaved = !written.length && hasUnsavedDraft(data.draft, data.preference);
  const unsaved = isUnsaved ? positionsOf(data.draft?.updated_days, data) : [];
  if (unsaved.length) return { expanded: new Set(unsaved), routeOpen: true };
  return { expanded: new Set(written.includes(other) ? [] : [other]), routeOpen: false };
}

/**
 * Which days of a draft are open, and which one is pointed at. The traveller may have come to change
 * the day of a certain number.
 */
export function createDayCards(wanted?: number) {
  const store = createStateStore<DayCardsState>(
    { expanded: new Set(), routeOpen: false, pulseDay: null, goal: null },
    { name: 'dayCards' },
  );
  let stopPulse = () => {};
  /** In this run, the days that are being written have been folded. */
  let isFolded = false;

  function open(position: number): void {
    const expanded = new Set(store.state.expanded).add(position);
    store.setState({ expanded, goal: { position } });
  }

  return {
    store,
    begin(data: Data): void {
      const [position] = wanted ? positionsOf([wanted], data) : [];
      store.setState(daysToOpen(data, position ?? 0));
      if (position !== undefined) open(position);
      isFolded = isDraftFinishing(data.draft);
    },
    /** The days that are being written close, so that one sees them open finished. */
    foldWritten(data: Data): void {
      if (isFolded || !isDraftFinishing(data.draft)) return;
      isFolded = true;
      const written = positionsOf(finishingTaskDays(data.draft), data);
      const { expanded } = store.state;
      store.setState({ expanded: new Set([...expanded].filter((one) => !written.includes(one))) });
    },
    /** Shows what the run has changed, unless one has seen its days being written. */
    endRun(data: Data, { hasNews }: { hasNews: boolean }): void {
      const isSeen = isFolded;
      isFolded = false;
      if (!hasNews || isSeen) return;
      const changed = positionsOf(data.draft?.updated_days, data);
      store.setState({ routeOpen: true, ...(changed.length && { expanded: new Set(changed) }) });
      if (changed.length) clock.after(REVEAL_MS, () => open(changed[0]));
    },
    toggleRoute: (): void => store.setState({ routeOpen: !store.state.routeOpen }),
    toggle(position: number): void {
      const expanded = new Set(store.state.expanded);
      if (!expanded.delete(position)) expanded.add(position);
      store.setState({ expanded });
    },
    open,
    /** Opens a day by its number and has it stand out. */
    pointAt(number: number, data: Data): void {
      const [position] = positionsOf([number], data);
      if (position === undefined) return;
      open(position);
      store.setState({ pulseDay: number });
      stopPulse();
      stopPulse = clock.after(PULSE_MS, () => store.setState({ pulseDay: null }));
    },
  };
}
export type DayCards = ReturnType<typeof createDayCards>;
