/*
 * Draws grey blocks in the shape of a featured trip's card while the trips load. The photo's block
 * takes its ratio from the same constant as the real photo, so the picture's height doesn't jump
 * when the card replaces it.
 */
import { StyleSheet, View } from 'react-native';

import { Card } from '@/core/ui/Card';
import { radius, space } from '@/core/ui/scale';
import { Skeleton } from '@/core/ui/Skeleton';

import { PHOTO_RATIO } from './PhotoControls';

/** Keeps the place of a featured trip. */
export const SkeletonCard = () => (
  <Card padded={false} style={styles.card}>
    <Skeleton height="auto" radius={0} style={{ aspectRatio: PHOTO_RATIO }} />
    <View style={styles.words}>
      <Skeleton width="80%" height={22} />
      <Skeleton width="60%" />
      <View style={styles.tags}>
        <Skeleton width={96} height={24} />
        <Skeleton width={72} height={24} />
      </View>
      <Skeleton height={28} radius={radius.m} />
    </View>
  </Card>
);

/**
 * `flex: 1` lets skeletons in a row share its width evenly.
 */
const styles = StyleSheet.create({
  card: { flex: 1 },
  words: { padding: space.l, gap: space.m },
  tags: { flexDirection: 'row', gap: space.s },
});
