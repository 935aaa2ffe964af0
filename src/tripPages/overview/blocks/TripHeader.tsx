import { StyleSheet, useWindowDimensions, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useAnnounced } from '@/core/ui/useAnnounced';
import { Picture } from '@/platform/pictures/pictures';
import { PostPlanFloating } from '@/plan/postPlan/PostPlanFloating';

import { coverPhotoOf } from '@/trips/facts/coverPhoto';
import type { Overview } from '../overview.types';
import { TITLE_BAR_HEIGHT } from '@/tripPages/frame/TitleBar';
import { isUnderWay } from '../today/daysAtHand';
import { InterestTags } from './InterestTags';
import { Scrim } from '@/core/ui/Scrim';
import { TripSubtitle } from './TripSubtitle';
import { TripTimingLine } from './TripTimingLine';

/**
 * A title row over the picture takes some of it. A phone on its side still shows what follows, and
 * who is under way sees today's day at once.
 */
export function useCoverHeight(isUnderBar: boolean, underWay = false): number {
  const { height } = useWindowDimensions();
  return Math.min((isUnderBar ? 380 : 260) - (underWay ? 140 : 0), 0.6 * height);
}

/** What the trip is, over a picture of the place. */
export function TripHeader({ page }: { page: Overview }) {
  const { trip, isUnderBar, postPlan } = page;
  const insets = useSafeAreaInsets();
  const underWay = isUnderWay(page);
  const minHeight = useCoverHeight(isUnderBar, underWay);
  const top = isUnderBar ? insets.top + TITLE_BAR_HEIGHT : space.l;
  const region = trip.region && trip.region !== trip.name ? trip.region : null;
  const name = trip.name || trip.region;
  // A trip opens by itself once it is planned.
  useAnnounced(name);
  return (
    <View>
      <View style={[styles.cover, { minHeight, paddingTop: top }]}>
        <Picture
          uri={coverPhotoOf(trip)}
          alt=""
          style={[StyleSheet.absoluteFill, styles.picture]}
        />
        <Scrim low={underWay} />
        <PostPlanFloating state={postPlan} trip={trip} />
        <View style={styles.words}>
          {region && (
            <Text size="small" weight="bold" style={styles.ink}>
              {region}
            </Text>
          )}
          <Text heading size="hero" weight="bold" style={styles.ink}>
            {name}
          </Text>
          <TripSubtitle trip={trip} style={styles.ink} />
        </View>
      </View>
      <TripTimingLine page={page} />
      <InterestTags page={page} />
    </View>
  );
}

const styles = StyleSheet.create({
  cover: { justifyContent: 'space-between' },
  picture: { backgroundColor: '#33617f' },
  words: { padding: space.l, paddingTop: space.xxl, gap: space.xs },
  ink: { color: '#ffffff' },
});
