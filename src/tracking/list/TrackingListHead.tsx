import { StyleSheet, View } from 'react-native';

import { getNetworkErrorMessage } from '@/core/client/networkErrors';
import { useTexts } from '@/core/texts/useTexts';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useTimeAgo } from '@/core/ui/useTimeAgo';

import { listTexts } from './listTexts';
import type { useTrackingList } from './useTrackingList';

type Props = { list: ReturnType<typeof useTrackingList> };

/** How many trackings there are and may be, how old their prices, and why they are no newer. */
export function TrackingListHead({ list }: Props) {
  const t = useTexts(listTexts);
  const { used, limit, trackings, checkedAt, error, loading, refresh } = list;
  const time = useTimeAgo(checkedAt ?? 0);
  const facts = [
    limit !== null &&
      t('flight_tracking.count_of_limit', { used: used ?? trackings.length, limit }),
    checkedAt !== null && t('price_tracking.checked', { time }),
  ].filter(Boolean);
  if (!error && !facts.length) return null;
  return (
    <View style={styles.head}>
      {!!facts.length && (
        <Text size="small" color="textSecondary">
          {facts.join(' · ')}
        </Text>
      )}
      {!!error && (
        <ErrorNotice
          text={getNetworkErrorMessage(error)}
          onRetry={() => void refresh()}
          busy={loading}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({ head: { gap: space.s } });
