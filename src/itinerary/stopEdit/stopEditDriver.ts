import { failureOf, isPassing } from '@/core/client/failure';
import { createStateStore } from '@/core/tools/createStateStore';
import { latest } from '@/core/tools/latest';
import { clock } from '@/platform/clock/clock';
import type { DayItinerary } from '@/records/trip';
import { rowIdsOf } from '@/trips/facts/dayStay';

import {
  dayText,
  type EditedRow,
  isTextRewritten,
  type StopEdit,
  stopEditDayIds,
  type StopEditRequest,
} from './stopEdit';

export interface StopEditState {
  run: StopEdit | null;
  view: 'hidden' | 'card' | 'pill';
  row: EditedRow | null;
  /** The edit is done, and the new text of the day is still awaited. */
  quiet: boolean;
  /** How many new texts have come. */
  textSeq: number;
}

export interface StopEditCalls {
  shownDay: () => DayItinerary | null;
  fetchDay: (id: number) => Promise<DayItinerary | null>;
  /** Gets the shown day and its trip anew. */
  reload: () => Promise<unknown>;
  /** The backend has changed the stops of these days. */
  onChanged?: (dayIds: number[]) => void;
}

/** By the id of a day. */
type Texts = Record<number, string>;

const TEXT_POLL_MS = 2500;
const TEXT_WAIT_MS = 45_000;
const LATE_WAIT_MS = 120_000;
const DONE_HOLD_MS = 2000;
const PILL_MS = 6000;
const FAILED_MS = 3000;
const UNSURE_MS = 8000;
/** The card and the row fade out. */
const OUT_MS = 250;
/** A stop that leaves has folded away before the day is drawn anew. */
const FOLD_MS = 350;
/** How often to look at a day when no answer came. */
const LOOKS = 4;

const rowsOf = (day: DayItinerary | null) => (day?.destinations ?? []).flatMap(rowIdsOf);

const IDLE: StopEditState = { run: null, view: 'hidden', row: null, quiet: false, textSeq: 0 };

/**
 * Has the backend change a stop, waits for the day's new text, and says all along what to show. One
 * edit at a time; a newer one takes the place of what is left of an older one.
 */
export function stopEditDriver({ shownDay, fetchDay, reload, onChanged }: StopEditCalls) {
  const store = createStateStore(IDLE, { name: 'stopEdit' });
  const edits = latest();
  let isWorking = false;
  let stopWaiting = () => {};

  // What waits when the edit is given up goes on no more.
  const wait = (ms: number) => new Promise<void>((done) => (stopWaiting = clock.after(ms, done)));
  const look = (id: number) => fetchDay(id).catch(() => null);
  const lookAtAll = () => reload().catch(() => undefined);

  const setRun = (change: Partial<StopEdit>) => ({ run: { ...store.state.run!, ...change } });
  const setRow = (change: Partial<EditedRow>) => ({
    row: store.state.row && { ...store.state.row, ...change },
  });

  /** The answer was lost, but the change may have been made. Null: nobody can tell. */
  async function wasMade({ kind, dayId, stop }: StopEditRequest, rows: number[]) {
    for (let looks = 0; looks < LOOKS; looks++) {
      if (looks) await wait(TEXT_POLL_MS);
      const day = await look(dayId);
      if (!day) continue;
      const now = rowsOf(day);
      if (kind === 'reorder') return now.join() !== rows.join();
      return !now.includes(stop.trip_day_destination_id!);
    }
    return null;
  }

  async function send(request: StopEditRequest, rows: number[]): Promise<boolean | null> {
    try {
      return await request.send();
    } catch (error) {
      return isPassing(failureOf(error)) ? wasMade(request, rows) : false;
    }
  }

  async function fail(unsure: boolean): Promise<void> {
    isWorking = false;
    store.setState({ ...setRun({ phase: 'failed', step: null, unsure }), view: 'card', row: null });
    await wait(unsure ? UNSURE_MS : FAILED_MS);
    store.setState({ view: 'hidden' });
    await wait(OUT_MS);
    store.setState({ run: null });
  }

  /** Answers the days whose new text has not come in this time. */
  async function awaitTexts(
    days: number[],
    { before, ms, isCurrent }: { before: Texts; ms: number; isCurrent: () => boolean },
  ): Promise<number[]> {
    const end = clock.running() + ms;
    let left = days;
    while (left.length && clock.running() < end) {
      await wait(TEXT_POLL_MS);
      for (const id of left) {
        const day = await look(id);
        if (!isCurrent()) return left;
        if (isTextRewritten(before[id], day)) left = left.filter((other) => other !== id);
      }
    }
    return left;
  }

  async function edit(request: StopEditRequest, isCurrent: () => boolean): Promise<void> {
    const { rowKey, stop, index, send: _, ...asked } = request;
    const { kind, name, dayId, toDayId } = asked;
    const day = shownDay();
    store.setState({
      run: { ...asked, phase: 'working', step: 'stop', textLater: false, unsure: false },
      view: 'card',
      row: { key: rowKey, kind, name, stop, index, phase: 'working', reloaded: false },
      quiet: false,
    });

    const target = kind === 'move' && toDayId ? look(toDayId) : null;
    const made = await send(request, rowsOf(day));
    if (!isCurrent()) return;
    if (!made) return fail(made === null);
    const targetDay = await target;
    if (!isCurrent()) return;
    const before: Texts = { [dayId]: dayText(day) };
    if (targetDay) before[targetDay.id] = dayText(targetDay);
    store.setState({ ...setRun({ step: 'text' }), ...setRow({ phase: 'done' }) });
    const days = stopEditDayIds(store.state.run!);
    onChanged?.(days);

    if (kind !== 'reorder') await wait(FOLD_MS);
    await lookAtAll();
    if (!isCurrent()) return;
    store.setState(setRow({ reloaded: true }));

    const late = await awaitTexts(days, { before, ms: TEXT_WAIT_MS, isCurrent });
    if (!isCurrent()) return;
    const isLate = late.length > 0;
    if (!isLate) await lookAtAll();
    if (!isCurrent()) return;
    isWorking = false;
    store.setState({
      ...setRun({ phase: 'done', step: null, textLater: isLate }),
      view: 'card',
      quiet: isLate,
      textSeq: store.state.textSeq + (isLate ? 0 : 1),
    });

    await wait(DONE_HOLD_MS);
    store.setState({ view: 'pill' });
    await wait(PILL_MS);
    store.setState({ view: 'hidden', ...setRow({ phase: 'out' }) });
    await wait(OUT_MS);
    store.setState({ run: null, row: null });
    if (!isLate) return;

    const lost = await awaitTexts(late, { before, ms: LATE_WAIT_MS, isCurrent });
    if (!isCurrent()) return;
    if (!lost.length) await lookAtAll();
    if (isCurrent())
      store.setState({ quiet: false, textSeq: store.state.textSeq + (lost.length ? 0 : 1) });
  }

  return {
    store,
    /** False: another edit is still at work. */
    start(request: StopEditRequest): boolean {
      if (isWorking) return false;
      isWorking = true;
      stopWaiting();
      void edit(request, edits.begin());
      return true;
    },
    /** The screen is gone. What was sent already is still done. */
    stop(): void {
      edits.cancel();
      stopWaiting();
      isWorking = false;
    },
  };
}
