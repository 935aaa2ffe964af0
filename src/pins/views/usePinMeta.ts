/*
 * Gives a function that puts the small line under a pin together. Waiting wins over everything
 * else: one queued photo is enough, even if the pin itself is stored. Otherwise the parts depend
 * on `canEdit`, and empty ones drop out before they are joined.
 */
import { getCurrentLocale } from '@/core/texts/texts';
import { useTexts } from '@/core/texts/useTexts';
import { formatDate } from '@/trips/words/formatDate';

import type { DayMapPin } from '../pin.types';
import { pinViewTexts } from './pinViewTexts';

/** Who has made a pin and when, or that it still waits. */
export function usePinMeta(): (pin: DayMapPin, canEdit: boolean) => string {
  const t = useTexts(pinViewTexts);
  return (pin, canEdit) => {
    const { photos = [], pending } = pin;
    if (pending || photos.some(({ status }) => status === 'queued'))
      return t('pin_photos.saved_on_phone');
    // Falls back to the first photo's date; with neither, NaN makes an invalid Date.
    const made = new Date(pin.created_at ?? photos[0]?.created_at ?? NaN);
    const date = formatDate(made, {}, getCurrentLocale);
    const parts = canEdit
      ? [
          date && t('pin_photos.synced_meta', { date }),
          photos.length > 0 && t('pin_photos.photo_count', { count: photos.length }),
        ]
      : [t('pin_photos.pinned_by_owner'), date];
    return parts.filter(Boolean).join(' · ');
  };
}
