import { useState } from 'react';
import { FlatList, StyleSheet } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { EmptyState } from '@/core/ui/EmptyState';
import { IconButton } from '@/core/ui/IconButton';
import { usePhotoViewer } from '@/core/ui/photos/usePhotoViewer';
import { pushOnce } from '@/core/ui/pushOnce';
import { Refresh } from '@/core/ui/refresh';
import { router } from '@/core/ui/router';
import { space } from '@/core/ui/scale';
import { Screen } from '@/core/ui/Screen';
import { SkeletonList } from '@/core/ui/Skeleton';
import { useTabClearance } from '@/core/ui/useLayout';
import { trackTexts } from '@/offers/trackings/trackTexts';

import { AddPriceWatchSheet } from '../add/AddPriceWatchSheet';
import { addTexts } from '../add/addTexts';
import { listTexts } from './listTexts';
import { useTrackingList } from './useTrackingList';
import { TrackingCard } from './TrackingCard';
import { TrackingGroup } from './TrackingGroup';
import { TrackingListHead } from './TrackingListHead';

/** Every price that the traveller tracks, with the flights of one route together. */
export function PriceTrackingListScreen() {
  const t = useTexts(listTexts, trackTexts, addTexts);
  const list = useTrackingList();
  const clearance = useTabClearance();
  const { viewer, viewPhotos } = usePhotoViewer();
  const [isAdding, setIsAdding] = useState(false);
  const add = () => setIsAdding(true);
  const isUnknown = list.heardAt === null;
  // A notice may have opened this screen.
  const back = () => router.backOr('/(tabs)/profile');
  return (
    <Screen
      title={t('price_tracking.title')}
      back={back}
      actions={<IconButton icon="add" label={t('trip_trackings.add_title')} onPress={add} />}
      scroll={false}
      padded={false}
    >
      <FlatList
        data={list.entries}
        keyExtractor={({ group, rows }) => group?.key ?? String(rows[0].id)}
        renderItem={({ item: { group, rows } }) => {
          const cards = rows.map((tracking) => (
            <TrackingCard
              key={tracking.id}
              tracking={tracking}
              best={list.best}
              onPhotoPress={viewPhotos}
            />
          ));
          if (!group) return cards[0];
          return (
            <TrackingGroup group={group} trackings={rows}>
              {cards}
            </TrackingGroup>
          );
        }}
        ListHeaderComponent={<TrackingListHead list={list} />}
        ListEmptyComponent={
          isUnknown ? (
            list.error ? null : (
              <SkeletonList />
            )
          ) : (
            <EmptyState
              icon="trending-down"
              title={t('price_tracking.empty')}
              text={t('price_tracking.empty_hint')}
              action={{ title: t('trip_trackings.add_title'), icon: 'add', onPress: add }}
              secondAction={{
                title: t('price_tracking.search'),
                icon: 'search',
                onPress: () => void pushOnce('/(tabs)/search'),
              }}
            />
          )
        }
        contentContainerStyle={[styles.list, { paddingBottom: clearance }]}
        refreshControl={<Refresh run={list.refresh} />}
      />
      {viewer}
      <AddPriceWatchSheet
        visible={isAdding}
        initialKind="flight"
        onClose={() => setIsAdding(false)}
        onCreated={() => void list.refresh()}
      />
    </Screen>
  );
}

const styles = StyleSheet.create({
  list: { gap: space.m, paddingHorizontal: space.l, paddingTop: space.s },
});
