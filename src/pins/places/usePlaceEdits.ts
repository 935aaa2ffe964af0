/*
 * Runs one write to a day's places at a time as the screen sees it, and turns its outcome into a
 * boolean and, where needed, a notice. News goes first to whoever listens for place events; a
 * dialog appears only when the emit answers falsy. `saving` is set for the length of the write.
 */
import { useState } from 'react';

import { orStorageFull } from '@/core/client/networkErrors';
import { useTexts } from '@/core/texts/useTexts';
import { dialog } from '@/core/ui/dialog';
import type { DayCardPage } from '@/trips/cardPage.types';
import { emitCustomPlaceEvent } from '@/trips/edits/editNews';
import { pinnedPlaceTexts } from '@/trips/edits/pinnedPlaceTexts';
import {
  type CustomPlaceAction,
  type PlaceWriteResult,
  type ShownDay,
  StopChangedError,
} from '@/trips/edits/placeEdit.types';

/** Changes the places of a day, and tells the traveller what has become of it. */
export function usePlaceEdits({ day, trip, tripType, offline }: DayCardPage) {
  const t = useTexts(pinnedPlaceTexts);
  const [saving, setSaving] = useState(false);
  const dayId = day.id;

  /** Answers whether it has worked. */
  async function change(
    action: CustomPlaceAction,
    write: (shown: ShownDay) => Promise<PlaceWriteResult | void>,
    failure = t('pinned_place_actions.error_generic'),
  ): Promise<boolean> {
    // Without a loaded trip there is no id to write under; the caller gets false and no notice.
    if (saving || !trip) return false;
    setSaving(true);
    try {
      const result = await write({ trip: { id: trip.id, type: tripType }, day, offline });
      // The event goes out in offline mode too; only the dialog is held back there, as `offline`
      // is tested last.
      if (
        result?.pending &&
        !result.isSending &&
        !emitCustomPlaceEvent({ type: 'saved_offline', dayId, action }) &&
        !offline
      )
        dialog.notice(t('pinned_place_actions.saved_offline'));
      return true;
    } catch (error) {
      if (!(error instanceof StopChangedError)) {
        console.warn('[usePlaceEdits] A change of a place failed:', error);
        dialog.notice(orStorageFull(error, failure));
      } else if (!emitCustomPlaceEvent({ type: 'conflict', reason: 'stale', dayId }))
        dialog.notice(t('pinned_place_actions.day_changed'));
      return false;
    } finally {
      // Runs after either return, so a failed write doesn't leave later changes refused.
      setSaving(false);
    }
  }
  return { saving, change };
}
