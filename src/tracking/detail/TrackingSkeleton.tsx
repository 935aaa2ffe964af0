import { StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { radius, space } from '@/core/ui/scale';
import { Skeleton } from '@/core/ui/Skeleton';

/** The page of a tracked price on its way. */
export function TrackingSkeleton() {
  const t = useTexts(commonTexts);
  return (
    <View
      accessibilityRole="progressbar"
      accessibilityLabel={t('common.loading')}
      style={styles.page}
    >
      <Skeleton width="70%" height={28} />
      <Skeleton width="45%" />
      <Skeleton height={160} radius={radius.l + 4} />
      <Skeleton height={260} radius={radius.l + 4} />
    </View>
  );
}

const styles = StyleSheet.create({ page: { gap: space.l } });
