import { orStorageFull } from '@/core/client/networkErrors';
import { dialog } from '@/core/ui/dialog';
import { emitCustomPlaceEvent } from '@/trips/edits/editNews';
import { pinnedPlaceTexts } from '@/trips/edits/pinnedPlaceTexts';
import {
  type CustomPlaceAction,
  type PlaceWriteResult,
  type ShownDay,
  StopChangedError,
} from '@/trips/edits/placeEdit.types';

interface Change {
  action: CustomPlaceAction;
  write: (shown: ShownDay) => Promise<PlaceWriteResult | void>;
  /** What is said when it fails without a reason. */
  failure?: string;
}

/** Changes the places of a day, and tells the traveller what has become of it. Answers whether it has worked. */
export async function changePlaces(
  shown: ShownDay,
  { action, write, failure }: Change,
): Promise<boolean> {
  const { t } = pinnedPlaceTexts;
  const { day, offline } = shown;
  const dayId = day.id;
  try {
    const result = await write(shown);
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
      console.warn('[changePlaces] A change of a place failed:', error);
      dialog.notice(orStorageFull(error, failure ?? t('pinned_place_actions.error_generic')));
    } else if (!emitCustomPlaceEvent({ type: 'conflict', reason: 'stale', dayId }))
      dialog.notice(t('pinned_place_actions.day_changed'));
    return false;
  }
}
