import { orStorageFull } from '@/core/client/networkErrors';
import { dialog } from '@/core/ui/dialog';
import { emitPlaceEvent } from '@/trips/edits/editNews';
import { ownPlaceTexts } from '@/trips/edits/ownPlaceTexts';
import {
  type PlaceAction,
  type PlaceWriteResult,
  type ShownDay,
  StopChangedError,
} from '@/trips/edits/placeEdit.types';

interface Change {
  action: PlaceAction;
  write: (shown: ShownDay) => Promise<PlaceWriteResult | void>;
  /** What is said when it fails without a reason. */
  failure?: string;
}

/** Changes the places of a day, and tells the traveller what has become of it. Answers whether it has worked. */
export async function changePlaces(
  shown: ShownDay,
  { action, write, failure }: Change,
): Promise<boolean> {
  const { t } = ownPlaceTexts;
  const { day, offline } = shown;
  const dayId = day.id;
  try {
    const result = await write(shown);
    if (
      result?.pending &&
      !result.isSending &&
      !emitPlaceEvent({ type: 'saved_offline', dayId, action }) &&
      !offline
    )
      dialog.notice(t('own_place.saved_offline'));
    return true;
  } catch (error) {
    if (!(error instanceof StopChangedError)) {
      console.warn('[changePlaces] A change of a place failed:', error);
      dialog.notice(orStorageFull(error, failure ?? t('own_place.error_generic')));
    } else if (!emitPlaceEvent({ type: 'conflict', reason: 'stale', dayId }))
      dialog.notice(t('own_place.day_changed'));
    return false;
  }
}
