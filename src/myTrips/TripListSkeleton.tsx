import { View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { radius, space } from '@/core/ui/scale';
import { Skeleton } from '@/core/ui/Skeleton';
import { Text } from '@/core/ui/Text';

import { listTexts } from './listTexts';

type Props = { width: number; justSignedIn?: boolean };

/** Cards on their way. */
export function TripListSkeleton({ width, justSignedIn }: Props) {
  const t = useTexts(listTexts);
  return (
    <View
      accessibilityRole="progressbar"
      accessibilityLabel={t('my_trips.loading')}
      style={{ width, alignSelf: 'center', gap: space.l }}
    >
      {justSignedIn ? (
        <Text color="textSecondary">{t('my_trips.sign_in_success_loading')}</Text>
      ) : (
        <Skeleton width="30%" height={20} />
      )}
      {[0, 1, 2].map((i) => (
        <Skeleton key={i} height={260} radius={radius.l + 4} />
      ))}
    </View>
  );
}
