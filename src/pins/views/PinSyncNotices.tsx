/*
 * Draws two notices over the day map: a toast for pins and photos that have been synced, and a
 * line for photos still waiting. The parent holds the toast and clears it in onDismiss, which is
 * called by the close button or by a timer. The waiting line has no timer and stays as long as the
 * parent renders it.
 */
import { useEffect, useEffectEvent } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { IconButton } from '@/core/ui/IconButton';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { FootNote } from '@/maps/view/FootNote';
import { clock } from '@/platform/clock/clock';

import type { DayMapPins } from '../pin.types';
import { pinViewTexts } from './pinViewTexts';

export const PIN_SYNC_TOAST_MS = 6000;

interface ToastProps {
  /**
   * Null while there is nothing to tell. The counts may be missing and are then taken as zero.
   */
  toast: DayMapPins['syncToast'];
  onDismiss: () => void;
  /** The map fills the screen. */
  isFull: boolean;
}

/** Tells for a moment, over the map, what has reached the backend. */
export function PinSyncToast({ toast, onDismiss, isFull }: ToastProps) {
  const t = useTexts(pinViewTexts, commonTexts);
  const { colors } = useColors();
  const insets = useSafeAreaInsets();
  // Lets the timer call the latest onDismiss without listing it as a dependency. A parent that
  // passes a new function on each render would otherwise keep restarting the timer.
  const dismiss = useEffectEvent(onDismiss);
  const { dayNumber: day, pinsCount = 0, photosCount = 0 } = toast ?? {};
  // The toast's content as a string, such as 3,2,5 for day 3 with two pins and five photos. A new
  // object with the same numbers leaves the running timer alone, while a changed number starts the
  // full time again.
  const told = toast && [day, pinsCount, photosCount].join();
  useEffect(() => {
    // What clock.after returns becomes the effect's cleanup, which React runs before the next
    // timer starts and on unmount.
    if (told) return clock.after(PIN_SYNC_TOAST_MS, () => dismiss());
  }, [told]);
  // A count of zero is dropped, so five photos without pins are told without a stray comma. If
  // both are zero nothing is drawn, yet the timer still runs and dismisses the toast.
  const items = [
    pinsCount > 0 && t('pin_photos.pin_count', { count: pinsCount }),
    photosCount > 0 && t('pin_photos.photo_count', { count: photosCount }),
  ].filter(Boolean);
  if (!items.length) return null;
  return (
    <View
      accessibilityRole="alert"
      style={[
        styles.toast,
        { top: space.m + (isFull ? insets.top : 0), backgroundColor: colors.cardBackground },
      ]}
    >
      <Icon name="cloud-check" size={22} color="priceLowest" />
      <View style={styles.words}>
        <Text size="small" weight="bold" numberOfLines={1}>
          {t('pin_photos.synced_toast_title', { day })}
        </Text>
        <Text size="small" color="textSecondary" numberOfLines={2}>
          {t('pin_photos.synced_toast_body', { items: items.join(', ') })}
        </Text>
      </View>
      <IconButton icon="close" size={20} label={t('common.close')} onPress={onDismiss} />
    </View>
  );
}

/** How many photos wait for a network. */
export function PinPhotoQueueNotice({ count }: { count: number }) {
  // Draws any count it is given, zero too, so the parent decides when the notice appears.
  const t = useTexts(pinViewTexts);
  const { colors } = useColors();
  return (
    <FootNote>
      <View style={[styles.waiting, { backgroundColor: colors.cardBackground }]}>
        <Icon name="upload" size={14} color="primary" />
        <Text size="caption" weight="medium" style={styles.shrinking}>
          {t('pin_photos.day_waiting', { count })}
        </Text>
      </View>
    </FootNote>
  );
}

const styles = StyleSheet.create({
  toast: {
    position: 'absolute',
    start: space.m,
    end: space.m,
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    paddingVertical: space.s,
    paddingStart: space.m,
    borderRadius: radius.m,
    boxShadow: '0px 2px 12px rgba(0, 0, 0, 0.25)',
  },
  words: { flex: 1 },
  waiting: {
    alignSelf: 'center',
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    paddingHorizontal: 10,
    paddingVertical: 5,
    borderRadius: 14,
    boxShadow: '0px 1px 6px rgba(0, 0, 0, 0.15)',
  },
  shrinking: { flexShrink: 1 },
});
