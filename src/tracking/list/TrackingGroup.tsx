import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Beside } from '@/core/ui/Beside';
import { Card } from '@/core/ui/Card';
import { Icon } from '@/core/ui/Icon';
import { pushOnce } from '@/core/ui/pushOnce';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { trackingLabel } from '@/offers/trackings/trackingLabel';
import type { PriceTracking, TrackingComparisonGroup } from '@/records/priceTracking';

import { AdviceBadge } from './AdviceBadge';
import { listTexts } from './listTexts';

type Props = {
  group: TrackingComparisonGroup;
  trackings: PriceTracking[];
  children: ReactNode;
};

/** Flights of one route, and the way to compare them. */
export function TrackingGroup({ group, trackings, children }: Props) {
  const t = useTexts(listTexts);
  const { colors } = useColors();
  const { key, recommendation } = group;
  const reason = recommendation?.reason;
  const label = trackingLabel(useLocale(), trackings[0]);
  const about = t('tracking_comparison.watches_on_route', { count: trackings.length });
  return (
    <View style={styles.group}>
      <Card
        onPress={() =>
          void pushOnce({ pathname: '/search/price-tracking/compare', params: { key } })
        }
        style={styles.head}
      >
        <Icon name="trending-up" color="primary" />
        <View style={styles.words}>
          <Beside
            words={
              <Text weight="bold" numberOfLines={1}>
                {label}
              </Text>
            }
          >
            <AdviceBadge tracking={{ id: 0, ai_recommendation: recommendation }} />
          </Beside>
          <Text size="small" color="textSecondary">
            {about}
          </Text>
          {!!reason && (
            <Text size="small" numberOfLines={2}>
              {reason}
            </Text>
          )}
        </View>
        <Icon name="chevron-forward" size={18} color="textMuted" />
      </Card>
      <View style={[styles.members, { borderStartColor: colors.primary }]}>{children}</View>
    </View>
  );
}

const styles = StyleSheet.create({
  group: { gap: space.m },
  head: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  words: { flex: 1, minWidth: 0 },
  members: { gap: space.m, marginStart: space.s, paddingStart: space.m, borderStartWidth: 2 },
});
