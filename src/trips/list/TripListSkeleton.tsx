import { View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { radius, space } from '@/core/ui/scale';
import { Skeleton } from '@/core/ui/Skeleton';

/** Cards on their way. */
export function TripListSkeleton({ width }: { width: number }) {
  const t = useTexts(commonTexts);
  return (
    <View
      accessibilityRole="progressbar"
      accessibilityLabel={t('common.loading')}
      style={{ width, alignSelf: 'center', gap: space.l }}
    >
      <Skeleton width="30%" height={20} />
      {[0, 1, 2].map((i) => (
        <Skeleton key={i} height={260} radius={radius.l + 4} />
      ))}
    </View>
  );
}
