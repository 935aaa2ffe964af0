import { apiFetchJSON, apiSend } from '@/core/client/apiFetch';
import { deviceLocaleHeaders } from '@/core/client/deviceLocale';
import { apiPath } from '@/core/client/path';
import { repeatable } from '@/core/client/repeatable';
import { randomUUID } from '@/platform/storage/uuid';
import type {
  DraftChatMessage,
  DraftEditData,
  DraftStop,
  NewDraftStop,
  RawDraftDay,
  TripDraft,
  TripDraftStatus,
} from '@/records/draft';

/** One of the traveller's own trips, by the id of their copy. */
export interface DraftedTrip {
  id: number;
  userId: number;
}
type DraftId = TripDraft['id'];
type WithDraft = { draft?: TripDraft | null } | null;

const pathOf = ({ id, userId }: DraftedTrip) =>
  apiPath`/users/${userId}/user_trip_preferences/${id}`;
const editPath = (trip: DraftedTrip, draft: DraftId, call: string) =>
  pathOf(trip) + apiPath`/drafts/${draft}/${call}.json`;
/** The platform may send a call again by itself: a stop would move twice. */
const keyed = (body: object) => repeatable('POST', { client_key: randomUUID(), ...body });
const edit = (trip: DraftedTrip, draft: DraftId, call: string, body: object): Promise<WithDraft> =>
  apiFetchJSON(editPath(trip, draft, call), keyed(body));

/** The day that an edit by hand is for. The backend may have another one, or other stops, there by now. */
export interface MeantDay {
  /** From 1. */
  day_index: number;
  /** By these it can tell, and refuse with 409. */
  day_id: RawDraftDay['id'];
  stop_ids: DraftStop['id'][];
}

/** Stops count from 0. */
export const userTripDraftsApi = {
  getEditData: (trip: DraftedTrip): Promise<DraftEditData> =>
    apiFetchJSON(`${pathOf(trip)}/edit.json`),

  getDraftStatus: (draft: DraftId): Promise<TripDraftStatus> =>
    apiFetchJSON(apiPath`/drafts/${draft}/status.json`),

  /** Hands the traveller's wishes to the assistant. */
  processMessage: (trip: DraftedTrip, draft: DraftId, message: string): Promise<void> =>
    apiSend(editPath(trip, draft, 'process_message'), {
      ...keyed({ message, update_trip: false }),
      headers: deviceLocaleHeaders(),
    }),

  /** Makes the draft the trip. */
  applyDraft: (trip: DraftedTrip): Promise<void> =>
    apiSend(`${pathOf(trip)}/apply_draft.json`, keyed({})),

  /** Goes back to the trip as it is saved. `regenerating`: the new draft takes a moment. */
  discardChanges: (
    trip: DraftedTrip,
    draft: DraftId,
  ): Promise<{ draft?: TripDraft | null; regenerating?: boolean } | null> =>
    edit(trip, draft, 'discard', { regenerate: true }),

  reorderStops: (
    trip: DraftedTrip,
    draft: DraftId,
    move: MeantDay & { from_index: number; to_index: number },
  ) => edit(trip, draft, 'reorder_stops', move),

  addStop: (
    trip: DraftedTrip,
    draft: DraftId,
    added: MeantDay & { stop: NewDraftStop; position?: number },
  ) => edit(trip, draft, 'add_stop', added),

  deleteStop: (trip: DraftedTrip, draft: DraftId, stop: MeantDay & { stop_index: number }) =>
    edit(trip, draft, 'delete_stop', stop),

  setDayAtSea: (trip: DraftedTrip, draft: DraftId, day: MeantDay) =>
    edit(trip, draft, 'set_day_at_sea', day),

  /** What the traveller and the assistant have said, from the beginning. */
  getChatMessages: async (trip: DraftedTrip): Promise<DraftChatMessage[]> => {
    const answer = await apiFetchJSON<{ messages?: DraftChatMessage[] } | null>(
      `${pathOf(trip)}/user_assistant_messages.json`,
    );
    return answer?.messages ?? [];
  },
};
export type UserTripDraftsApi = typeof userTripDraftsApi;
