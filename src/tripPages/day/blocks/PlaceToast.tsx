import { useIsFocused } from 'expo-router';
import { useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { radius, readingWidth, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { clock } from '@/platform/clock/clock';
import { subscribePlaceEvents } from '@/trips/edits/editNews';
import { conflictTexts, ownPlaceTexts } from '@/trips/edits/ownPlaceTexts';
import type { PlaceEvent } from '@/trips/edits/placeEdit.types';
import { usePlaceSheet } from '@/trips/edits/placeSheet';

import type { DayPage } from '../day.types';

const SHOWN_MS = 4000;

type Told = Exclude<PlaceEvent, { type: 'synced' }>;

const wordsOf = (event: Told) =>
  event.type === 'conflict'
    ? conflictTexts[event.reason]
    : (`own_place.${event.action}_saved_offline` as const);

/** Tells for a moment that a change of the day waits on the phone, or that one wasn't taken. */
export function PlaceToast({ page }: { page: DayPage }) {
  const dayId = page.day.id;
  const t = useTexts(ownPlaceTexts);
  const { colors } = useColors();
  const [event, setEvent] = useState<Told | null>(null);
  const isInFront = useIsFocused();
  const isCovered = usePlaceSheet(dayId) !== null;
  useEffect(() => {
    if (!isInFront) return;
    return subscribePlaceEvents((news) => {
      if (news.dayId !== dayId || news.type === 'synced') return false;
      // The sheet closes over a change that is saved, and stays open over one that isn't.
      if (isCovered && news.type === 'conflict') return false;
      setEvent({ ...news });
      return true;
    });
  }, [dayId, isInFront, isCovered]);
  useEffect(() => {
    if (event) return clock.after(SHOWN_MS, () => setEvent(null));
  }, [event]);
  if (!event) return null;
  const isWarning = event.type === 'conflict';
  return (
    <View
      accessible
      accessibilityRole="alert"
      aria-live="polite"
      style={[styles.toast, { backgroundColor: colors.text }]}
    >
      <Icon
        name={isWarning ? 'error' : 'check'}
        size={20}
        color={isWarning ? 'warning' : 'background'}
      />
      <Text size="small" weight="medium" color="background" style={styles.words}>
        {t(wordsOf(event))}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  toast: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    width: '100%',
    maxWidth: readingWidth,
    paddingHorizontal: space.l,
    paddingVertical: space.m,
    borderRadius: radius.l,
    boxShadow: '0px 4px 16px rgba(0, 0, 0, 0.25)',
    pointerEvents: 'none',
  },
  words: { flex: 1 },
});
