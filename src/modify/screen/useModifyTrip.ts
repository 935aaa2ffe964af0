/*
 * Joins the draft editor, the day cards, the noted wishes, the typed text and the polishing after
 * planning into one object for the screen. The editor and the cards are stores made once per
 * mount, and the hook renders anew from what they hold. Edits go out through the editor, whose
 * state comes back by way of `draftView`. Polishing flows the other way: its lock is passed into
 * the editor, which then refuses changes.
 */
import { useNavigation } from 'expo-router';
import { useEffect, useState } from 'react';

import { useStore } from '@/core/tools/useStore';
import { router } from '@/core/ui/router';
import { useOnReturn } from '@/core/ui/useOnReturn';
import { directionsCacheManager } from '@/maps/legs/directionsCacheManager';
import { usePostPlan } from '@/plan/postPlan/usePostPlan';
import { changesArrived } from '@/trips/edits/changesArrived';
import { tellTripChanged } from '@/trips/open/changedTrips';

import { readTripToEdit } from '../basics/saveTripBasics';
import { type DraftedTrip, userTripDraftsApi } from '../draft/userTripDraftsApi';
import { createDayCards } from '../editor/dayCards';
import { draftEditor } from '../editor/draftEditor';
import { usePendingModifications } from '../notes/usePendingModifications';
import { draftView } from './draftView';
import { keepTyped, loadTyped, NOTHING_TYPED, typedNotes } from '../notes/typedNotes';
import { waitingDrafts } from '../waiting/waitingDrafts';

/** What is still being saved belongs to what is read. */
const api = {
  ...userTripDraftsApi,
  // Stands after the spread so that it replaces the plain read. Without the wait, the editor could
  // show the trip as it was before a save still under way.
  async getEditData(trip: DraftedTrip) {
    await changesArrived();
    return readTripToEdit(trip);
  },
};

/** The trip's pages, its card and its saved copy hear that it is another one now. */
async function tellSaved(id: number): Promise<void> {
  waitingDrafts.saved(id);
  // Awaited before the change is told, so that whoever reloads on hearing it doesn't meet the old
  // segments.
  await directionsCacheManager.clearTripCachedSegments({ id });
  tellTripChanged(id);
}

function createEditor(trip: DraftedTrip, isInFront: () => boolean, day?: number) {
  const cards = createDayCards(day);
  // The focus is asked for only after `tellSaved`, since the traveller may have moved on in the
  // meantime.
  const onSaved = async () => {
    await tellSaved(trip.id);
    // What waited for a network may be saved while somebody is on another page.
    if (isInFront()) router.dismissTo(`/user-trip/${trip.id}`);
  };
  const editor = draftEditor({ trip, api, cards, onSaved });
  // Also of what arrives when the screen was left.
  editor.store.subscribe(({ draft, preference }) => {
    // Both are null until the first read has come back, and a draft is noted only together with
    // its trip.
    if (draft && preference) waitingDrafts.note(trip.id, { draft, preference });
  });
  return { cards, editor };
}

/** Everything that the screen shows and does. Another trip needs another screen. */
export function useModifyTrip(trip: DraftedTrip, day?: number) {
  const navigation = useNavigation();
  // The initializer runs once, so a later `trip` or `day` would be ignored. `TripEditor` is keyed
  // by user and trip for that reason.
  const [{ cards, editor }] = useState(() => createEditor(trip, navigation.isFocused, day));
  const state = useStore(editor.store);
  const days = useStore(cards.store);
  const notes = usePendingModifications(trip.id);
  const typed = useStore(typedNotes, (all) => all[trip.id] ?? NOTHING_TYPED);
  // Merges into the text of this render, so fields that change together belong in one call: a
  // second call would bring back the old value of the first.
  const type = (changed: Partial<typeof typed>) => keepTyped(trip.id, { ...typed, ...changed });
  useEffect(() => void loadTyped(trip.id), [trip.id]);
  const postPlan = usePostPlan({ trip: state.preference, reload: editor.refresh });

  // `start` returns its own stop function, which React runs as the cleanup.
  useEffect(() => editor.start(), [editor]);
  useEffect(() => editor.setPolishing(postPlan.locked), [editor, postPlan.locked]);

  useOnReturn(() => void editor.refresh());

  // In `queuedDays` a later note for the same day replaces an earlier one, and notes without a day
  // are left out: 'More food' for day 2 and 'Slower' for the trip give `{ 2: 'More food' }`.
  return {
    trip,
    ...state,
    ...draftView(state, { queuedCount: notes.count, isPolished: postPlan.locked }),
    cards: { ...cards, ...days },
    editor,
    notes: {
      ...notes,
      queuedDays: Object.fromEntries(
        notes.list.flatMap(({ dayNumber, message }) =>
          dayNumber === undefined ? [] : [[dayNumber, message]],
        ),
      ),
    },
    typed,
    type,
    // Empties the trip's field at once, without waiting for the note to be stored. What is typed
    // for single days stays.
    addTripNote(note: string) {
      void notes.addTripNote(note);
      type({ trip: '', refused: [] });
    },
    postPlan,
  };
}
export type ModifyTrip = ReturnType<typeof useModifyTrip>;
