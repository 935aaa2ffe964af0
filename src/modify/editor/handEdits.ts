import { failureOf } from '@/core/client/failure';
import type { DraftStop, NewDraftStop, TripDraft } from '@/records/draft';

import type { DraftDay, DraftEdits } from '../draft/draftDay.types';
import { resolveDraftDays } from '../draft/draftDays';
import { gapNow, stopNow } from '../draft/sinceShown';
import type { DraftedTrip, MeantDay, UserTripDraftsApi } from '../draft/userTripDraftsApi';
import type { DraftChanges } from './draftChanges';
import type { DraftReader } from './draftReader';
import type { Doing, EditorStore } from './editorState';
import { PlanChanged } from './planChanged';

const MOVED_MEANWHILE = 409;
const TRIES = 3;

interface Parts {
  trip: DraftedTrip;
  api: UserTripDraftsApi;
  store: EditorStore;
  reader: DraftReader;
  changes: DraftChanges;
}

/** Where a stop of the shown day is now. */
function find(stops: DraftStop[], shown: DraftDay, index: number): number {
  const at = stopNow(stops, shown.stops, index);
  if (at >= 0) return at;
  throw new PlanChanged('modify.stop_gone', { name: shown.stops[index].name });
}

/** What a traveller changes of a day's stops without the assistant. */
export function handEdits({ trip, api, store, reader, changes }: Parts) {
  type Answer = ReturnType<typeof api.addStop>;
  /** Gets the stops that the day has now. Null: they are as wanted already. */
  type Ask = (draft: TripDraft['id'], day: MeantDay, stops: DraftStop[]) => Answer | null;

  /** A shown day in the draft as it is now, which follows what other phones and screens do. */
  async function lookUp(shown: DraftDay) {
    await reader.read();
    const { draft, preference } = store.state;
    const now = resolveDraftDays(draft, preference).days.find(({ id }) => id === shown.id);
    if (!draft || !now) throw new PlanChanged('modify.day_changed');
    const { position, raw, stops } = now;
    const day = { day_index: position + 1, day_id: raw.id, stop_ids: stops.map(({ id }) => id) };
    return { ...draft, day, stops };
  }

  function edit(doing: Doing, shown: DraftDay, ask: Ask): Promise<void> {
    /** When the draft had last changed as the edit was sent. Null while none is on its way. */
    let before: string | null | undefined;

    async function send(tries: number): Promise<void> {
      before = null;
      const { id, updated_at, day, stops } = await lookUp(shown);
      const asked = ask(id, day, stops);
      if (!asked) return;
      before = updated_at;
      try {
        const answer = await asked;
        if (answer?.draft) reader.show({ draft: answer.draft });
        else await reader.read();
      } catch (error) {
        if (failureOf(error).status !== MOVED_MEANWHILE) throw error;
        before = null;
        // Where nothing has moved, it was refused for another reason.
        if (JSON.stringify((await lookUp(shown)).day) === JSON.stringify(day)) throw error;
        if (tries <= 1) throw new PlanChanged('modify.day_changed');
        await send(tries - 1);
      }
    }

    const isMade = () => before !== null && store.state.draft?.updated_at !== before;
    return changes.change(doing, () => send(TRIES), isMade);
  }

  /** What fails is told by the editor's `problem`. */
  const quietly = (work: Promise<void>): void => void work.catch(() => undefined);

  return {
    addStop: (shown, stop: NewDraftStop, at) =>
      edit('add', shown, (draft, day, stops) => {
        const place = at !== undefined && { position: gapNow(stops, shown.stops, at) };
        return api.addStop(trip, draft, { ...day, stop, ...place });
      }),
    deleteStop: (shown, index) =>
      quietly(
        edit('delete', shown, (draft, day, stops) =>
          api.deleteStop(trip, draft, { ...day, stop_index: find(stops, shown, index) }),
        ),
      ),
    /** Past the stop that was shown at `to`. */
    moveStop: (shown, from, to) =>
      quietly(
        edit('reorder', shown, (draft, day, stops) => {
          const from_index = find(stops, shown, from);
          const to_index = find(stops, shown, to);
          const isPast = from < to ? from_index > to_index : from_index < to_index;
          return isPast ? null : api.reorderStops(trip, draft, { ...day, from_index, to_index });
        }),
      ),
    setDayAtSea: (shown) =>
      quietly(
        edit('sea', shown, (draft, day, stops) => {
          // The traveller has agreed to lose the stops that were named, and no other.
          if (stops.some((_, at) => stopNow(shown.stops, stops, at) < 0))
            throw new PlanChanged('modify.day_changed');
          return api.setDayAtSea(trip, draft, day);
        }),
      ),
  } satisfies Omit<DraftEdits, 'editing'>;
}
