/*
 * Shows the current trip check as a card from which the trip can be saved or, once dismissed, as a
 * line that offers to undo this. `shownTripCheck` picks the notice, and readiness supplies the
 * trip's present name and days. Dismissing and undoing only write to the notices store; `Notice`
 * follows its list of dismissed ids and switches between the two views. Focus on the screen
 * decides when the notice is scrolled to, counted as seen, and cleared of what was just dismissed.
 */
import { useFocusEffect } from 'expo-router';
import { type RefObject, useCallback, useRef } from 'react';
import { type ScrollView, StyleSheet, View } from 'react-native';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { Button } from '@/core/ui/Button';
import { Icon } from '@/core/ui/Icon';
import { IconButton } from '@/core/ui/IconButton';
import { revealAnchorSoon } from '@/core/ui/revealInScroll';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { useNow } from '@/core/ui/useNow';
import { localToday } from '@/trips/facts/tripDates';
import { earlierDay, timeOfDay } from '@/trips/words/timeOfDay';

import { downloadCenterTexts } from '../center/downloadCenterTexts';
import { openNotifications } from '../center/openNotifications';
import { namedTrip } from '../namedTrip';
import { OfflineDownloadCard } from '../offer/OfflineDownloadCard';
import {
  clearJustDismissed,
  dismissTripCheck,
  getNotices,
  subscribeToNotices,
  undoDismissTripCheck,
  type ReadinessNotice,
} from '../ready/readinessNotices';
import { getReadiness, subscribeToReadiness } from '../ready/tripReadiness';
import { noticeTitle } from './noticeTitle';
import { offlineTripOf } from './readinessGaps';
import { shownTripCheck } from './shownTripCheck';
import { tripCheckSeen } from './tellTripCheck';

/**
 * Made once outside the components, so that each render hands `useStore` the same object.
 */
const readiness = { subscribe: subscribeToReadiness, getState: getReadiness };
const notices = { subscribe: subscribeToNotices, getState: getNotices };

/** The newest trip check: what the next trip lacks, to be saved at once. `scroll` is what it lies in. */
export function TripCheckNotice({ scroll }: { scroll: RefObject<ScrollView | null> }) {
  const { notice, isNew, isWanted } = useStore(shownTripCheck);
  const place = useRef<View>(null);
  // `clearJustDismissed` is returned as the cleanup, so it runs when the screen loses focus or
  // goes away, not when it gains it. Without `useCallback` each render would bring a new effect
  // and run the cleanup too early.
  useFocusEffect(useCallback(() => clearJustDismissed, []));
  useFocusEffect(
    useCallback(() => {
      // The refs are passed as functions, to be read when the scrolling happens rather than now.
      if (isWanted)
        revealAnchorSoon(
          () => place.current,
          () => scroll.current,
        );
      // Runs on focus, and again if either flag changes while the screen has it.
      if (isWanted || isNew) tripCheckSeen();
    }, [isNew, isWanted, scroll]),
  );
  // Has to stay below the hooks, which must run in the same order at each render.
  if (!notice) return null;
  // `collapsable={false}` keeps Android from flattening this view away, which would leave `place`
  // nothing to measure. The key gives another notice a fresh card instead of the state of the last
  // one.
  return (
    <View ref={place} collapsable={false} testID="trip-check">
      <Notice key={notice.id} notice={notice} />
    </View>
  );
}

function Notice({ notice }: { notice: ReadinessNotice }) {
  const t = useTexts(downloadCenterTexts);
  const { id, tripId, milestone } = notice;
  const { userId, trips } = useStore(readiness);
  const isHidden = useStore(notices).dismissedIds.includes(id);
  const trip = trips.find((one) => one.id === tripId);
  // The trip may no longer be among those of readiness; the name stored with the notice then
  // serves.
  const name = trip?.name ?? notice.tripName;
  if (isHidden)
    return (
      <View style={styles.line}>
        <Text size="small" color="textSecondary" style={styles.words}>
          {t('downloadCenter.notice_hidden', { name: namedTrip(name) })}
        </Text>
        <Button
          small
          kind="quiet"
          title={t('downloadCenter.undo')}
          onPress={() => void undoDismissTripCheck(id)}
        />
      </View>
    );
  // Without a trip from readiness, id and name are enough for the card, and the milestone stands
  // in for the days. A trip that has 0 days left keeps its 0, because `??` replaces only null and
  // undefined.
  return (
    <OfflineDownloadCard
      trip={offlineTripOf(trip ?? { id: tripId, name }, userId)}
      variant="sheet"
      title={noticeTitle(name, trip?.daysUntil ?? milestone)}
      header={<Header notice={notice} name={name} />}
      footer={
        <Button
          small
          kind="quiet"
          icon="bell"
          title={t('downloadCenter.notice_see_downloads')}
          onPress={openNotifications}
        />
      }
    />
  );
}

function Header({ notice: { id, createdAt }, name }: { notice: ReadinessNotice; name: string }) {
  const t = useTexts(downloadCenterTexts);
  const { colors } = useColors();
  // If there is no day to tell, it is filtered out below, and label and time stand alone.
  const day = earlierDay(useLocale(), createdAt, useNow(localToday));
  return (
    <View style={styles.line}>
      <View style={[styles.badge, { backgroundColor: colors.primaryLight }]}>
        <Icon name="luggage" size={18} color="primary" />
      </View>
      <Text size="small" color="textSecondary" style={styles.words}>
        {[t('downloadCenter.notice_label'), day, timeOfDay(createdAt)].filter(Boolean).join(' · ')}
      </Text>
      <IconButton
        icon="close"
        size={20}
        color="textSecondary"
        label={t('downloadCenter.a11y_dismiss', { name: namedTrip(name) })}
        onPress={() => void dismissTripCheck({ id, tripName: name }, { fromVoiceTab: true })}
      />
    </View>
  );
}

/**
 * The words take the width that is left, so a long text wraps instead of pushing the button out of
 * the line.
 */
const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  words: { flex: 1 },
  badge: {
    width: 32,
    height: 32,
    borderRadius: radius.round,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
