import { clock } from '@/platform/clock/clock';
import { network } from '@/platform/network/network';
import type { TripDraft } from '@/records/draft';
import type { UserTrip } from '@/records/trip';

import { hasUnsavedDraft } from '../draft/modifyMode';
import type { DraftedTrip, UserTripDraftsApi } from '../draft/userTripDraftsApi';
import type { DayCards } from './dayCards';
import { draftChanges } from './draftChanges';
import { draftReader } from './draftReader';
import { createEditorStore } from './editorState';
import { handEdits } from './handEdits';
import { requestOf } from './request';

const REGENERATING_MS = 3000;

interface Parts {
  trip: DraftedTrip;
  api: UserTripDraftsApi;
  cards: DayCards;
  /** The draft is the trip now. */
  onSaved: () => void;
}

const ignore = () => undefined;
const travelersOf = ({ no_of_adults, no_of_kids, children_ages }: UserTrip): string =>
  JSON.stringify([no_of_adults, no_of_kids, children_ages]);

/**
 * Changes one trip through its draft on the backend, and follows the assistant's work on it. One
 * thing at a time is asked for, and whatever fails, the draft is read again.
 */
export function draftEditor({ trip, api, cards, onSaved }: Parts) {
  const store = createEditorStore();
  const request = requestOf(trip, api);
  const reader = draftReader({ trip, api, store, cards, request });
  const changes = draftChanges(store, reader);

  /** Makes the draft the trip. */
  function save(shown: TripDraft | null): void {
    const before = store.state.preference?.updated_at;
    const ask = async () => {
      await reader.readSamePlan(shown!);
      await api.applyDraft(trip);
    };
    const isMade = () => {
      const { draft, preference } = store.state;
      return preference?.updated_at !== before && !hasUnsavedDraft(draft, preference);
    };
    changes.change('save', ask, isMade).then(onSaved, () => {
      if (!store.state.behind) return;
      // Without a network nobody knows whether it was saved. The next draft that is read tells.
      const stop = store.subscribe(({ behind }) => {
        if (behind) return;
        stop();
        if (isMade()) onSaved();
        else save(shown);
      });
    });
  }

  return {
    store,

    /** Answers what ends it, for as long as the screen is away. */
    start(): () => void {
      reader.open();
      void reader.refresh();
      const stopNetwork = network.onChange(({ online }) => {
        if (online && store.state.behind && !store.state.doing) void reader.refresh();
      });
      return () => {
        stopNetwork();
        reader.close();
        changes.close();
      };
    },

    refresh: reader.refresh,
    setPolishing: changes.setPolishing,

    /** Takes over what was changed of the trip beside its days, which the draft goes by. */
    takeBasics(saved: UserTrip): void {
      const { preference, rejection } = store.state;
      if (!preference) return;
      const { day_itineraries, updated_at } = preference;
      const isHelped =
        rejection?.help?.kind === 'travelers' && travelersOf(saved) !== travelersOf(preference);
      store.setState({
        preference: { ...preference, ...saved, day_itineraries, updated_at },
        ...(isHelped && { lastRun: null, rejection: null }),
      });
    },

    // What fails of the following is told by `problem`.

    /** Hands the wishes in the tray to the assistant. */
    send(): void {
      const ask = async () => {
        store.setState({ lastRun: null, rejection: null });
        // The assistant knows the days by their numbers, which another phone may have changed.
        await reader.read();
        if (!(await request.send(store.state.draft!))) return;
        store.setState({ draft: { ...store.state.draft!, status: 'pending' } });
        reader.follow();
      };
      // Its run may be over by the time the draft is read.
      const isMade = () => request.hasArrived() || !!store.state.lastRun;
      changes.change('send', ask, isMade).catch(ignore);
    },

    save: () => save(store.state.draft),

    /** Goes back to the trip as it is saved. */
    reset(): void {
      const ask = async (shown: TripDraft) => {
        await reader.readSamePlan(shown);
        store.setState({ lastRun: null, rejection: null });
        const answer = await api.discardChanges(trip, shown.id);
        if (answer?.draft) reader.show({ draft: answer.draft });
        if (answer?.regenerating) await clock.wait(REGENERATING_MS);
        if (answer?.regenerating || !answer?.draft) await reader.read();
      };
      const isMade = () => !hasUnsavedDraft(store.state.draft, store.state.preference);
      changes.change('reset', ask, isMade).catch(ignore);
    },

    ...handEdits({ trip, api, store, reader, changes }),
  };
}
