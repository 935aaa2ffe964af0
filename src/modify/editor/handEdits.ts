import type { NewDraftStop, TripDraft } from '@/records/draft';

import type { DraftedTrip, UserTripDraftsApi } from '../draft/userTripDraftsApi';
import type { DraftChanges } from './draftChanges';
import type { DraftReader } from './draftReader';
import type { Doing, EditorStore } from './editorState';

interface Parts {
  trip: DraftedTrip;
  api: UserTripDraftsApi;
  store: EditorStore;
  reader: DraftReader;
  changes: DraftChanges;
}

/** What a traveller changes of a day's stops without the assistant. */
export function handEdits({ trip, api, store, reader, changes }: Parts) {
  /** Days are counted from 0, as they are shown, and the backend counts them from 1. */
  function edit(
    doing: Doing,
    position: number,
    ask: (draft: TripDraft['id'], day: { day_index: number }) => ReturnType<typeof api.addStop>,
  ): Promise<void> {
    const before = store.state.draft?.updated_at;
    return changes.change(
      doing,
      async ({ id }) => {
        const answer = await ask(id, { day_index: position + 1 });
        if (answer?.draft) reader.show({ draft: answer.draft });
        else await reader.read();
      },
      () => store.state.draft?.updated_at !== before,
    );
  }

  /** What fails is told by the editor's `problem`. */
  const quietly = (work: Promise<void>): void => void work.catch(() => undefined);

  return {
    addStop: (position: number, stop: NewDraftStop, at?: number): Promise<void> =>
      edit('add', position, (draft, day) =>
        api.addStop(trip, draft, { ...day, stop, ...(at !== undefined && { position: at }) }),
      ),
    deleteStop: (position: number, stop_index: number): void =>
      quietly(
        edit('delete', position, (draft, day) =>
          api.deleteStop(trip, draft, { ...day, stop_index }),
        ),
      ),
    moveStop: (position: number, from_index: number, to_index: number): void =>
      quietly(
        edit('reorder', position, (draft, day) =>
          api.reorderStops(trip, draft, { ...day, from_index, to_index }),
        ),
      ),
    setDayAtSea: (position: number): void =>
      quietly(edit('sea', position, (draft, day) => api.setDayAtSea(trip, draft, day))),
  };
}
