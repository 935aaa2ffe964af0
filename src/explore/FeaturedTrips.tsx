/*
 * Decides what stands in the place of the featured trips: skeletons, a notice, nothing, or the
 * list. Trips that are there win over everything else, so a reload that is running or has failed
 * doesn't take them away. Being offline and having failed matter only while there is nothing to
 * show.
 */
import { FlatList, StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { EmptyState } from '@/core/ui/EmptyState';
import { Refresh } from '@/core/ui/refresh';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useTabClearance, useTablet } from '@/core/ui/useLayout';

import { exploreTexts } from './exploreTexts';
import { FeaturedTripCard } from './FeaturedTripCard';
import { SkeletonCard } from './SkeletonCard';
import { useFeaturedTrips } from './useFeaturedTrips';

/** Trips of other travellers, to leaf through and to open. */
export function FeaturedTrips() {
  const t = useTexts(exploreTexts, commonTexts);
  const { trips, loading, offline, error, reload } = useFeaturedTrips();
  const { numColumns } = useTablet();
  const clearance = useTabClearance();
  // Shared by the skeletons and the list, so that it keeps its place when the cards arrive.
  const subtitle = (
    <Text color="textSecondary" style={styles.subtitle}>
      {t('featured_trips.subtitle')}
    </Text>
  );

  if (!trips.length && loading)
    return (
      <View style={[styles.list, styles.cards]}>
        {subtitle}
        <View
          accessibilityRole="progressbar"
          accessibilityLabel={t('common.loading')}
          style={[styles.cards, numColumns > 1 && styles.row]}
        >
          <SkeletonCard />
          <SkeletonCard />
        </View>
      </View>
    );
  // Asked before `error`, so being offline wins when both are set; this notice has no button to
  // retry.
  if (!trips.length && offline)
    return <Notice icon="cloud-off" title={t('featured_trips.offline_message')} />;
  if (!trips.length && error)
    return (
      <Notice
        icon="error"
        title={t('featured_trips.error')}
        text={error}
        action={{ title: t('featured_trips.retry'), icon: 'refresh', onPress: () => void reload() }}
      />
    );
  // Neither loading nor failed, and still no trips: the space stays empty.
  if (!trips.length) return null;
  // `FlatList` can't change its number of columns while mounted, so the key makes a new one when
  // it changes. It also accepts a wrapper style only with several columns. Two columns begin with
  // 6 cards.
  return (
    <FlatList
      key={numColumns}
      data={trips}
      numColumns={numColumns}
      keyExtractor={({ id }) => String(id)}
      renderItem={({ item }) => <FeaturedTripCard item={item} />}
      columnWrapperStyle={numColumns > 1 ? styles.row : undefined}
      ListHeaderComponent={subtitle}
      contentContainerStyle={[styles.list, styles.cards, { paddingBottom: clearance }]}
      refreshControl={<Refresh run={reload} />}
      showsVerticalScrollIndicator={false}
      initialNumToRender={3 * numColumns}
      maxToRenderPerBatch={3 * numColumns}
      windowSize={5}
      removeClippedSubviews
    />
  );
}

const Notice = (props: Parameters<typeof EmptyState>[0]) => (
  <View style={styles.notice}>
    <EmptyState {...props} />
  </View>
);

const styles = StyleSheet.create({
  list: { paddingHorizontal: space.l },
  subtitle: { maxWidth: 500 },
  cards: { gap: space.xl },
  row: { flexDirection: 'row', gap: space.l },
  notice: { flex: 1, justifyContent: 'center', paddingBottom: 96 },
});
