import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { CabinPrices } from '@/offers/cruises/CabinPrices';
import { cabinLabelKey, sailingCabins } from '@/offers/cruises/cabins';
import { sailingTexts } from '@/offers/cruises/sailingTexts';
import { trackingIssue } from '@/offers/trackings/trackingIssue';
import { trackedOfferTexts } from '@/offers/trackings/trackedOfferTexts';
import type { CruiseTracking } from '@/records/priceTracking';

import { listTexts } from '../list/listTexts';
import { OfferFrame } from './OfferFrame';
import { offerTexts } from './offerTexts';
import { PortsOfCall } from './PortsOfCall';

/** The cabin whose price is tracked, what all kinds of them cost, and where the ship calls. */
export function CruiseOfferSection({ tracking }: { tracking: CruiseTracking }) {
  const t = useTexts(sailingTexts, offerTexts);
  const { cabin_category: cabin, last_offer_summary: found = {} } = tracking;
  const cells = sailingCabins(found);
  const isPriced = tracking.current_price !== null && cells.some(({ price }) => price);
  const taxes = found.taxes_included ? 'taxes_included' : 'plus_taxes';
  return (
    <>
      <OfferFrame
        pin={t(cabinLabelKey(cabin))}
        hint={cabin ? undefined : t('cruise.cabin.cheapest_hint')}
      >
        {isPriced ? (
          <View style={styles.prices}>
            <CabinPrices
              cells={cells}
              currency={found.currency || tracking.currency || 'USD'}
              selected={cabin || found.cabin_category}
            />
            <Text size="caption" color="textSecondary">
              {t(`cruise.per_person_${taxes}`)}
            </Text>
          </View>
        ) : (
          <NoPrice isPending={!trackingIssue(tracking)} />
        )}
      </OfferFrame>
      {!!found.ports?.length && <PortsOfCall ports={found.ports} />}
    </>
  );
}

function NoPrice({ isPending }: { isPending: boolean }) {
  const t = useTexts(trackedOfferTexts, offerTexts, listTexts);
  const { colors } = useColors();
  if (!isPending) return <Text color="textSecondary">{t('trip_trackings.price_unavailable')}</Text>;
  return (
    <View style={styles.pending}>
      <ActivityIndicator color={colors.primary} />
      <View style={styles.words}>
        <Text weight="medium">{t('cruise.finding_price')}</Text>
        <Text size="small" color="textSecondary">
          {t('cruise.finding_price_hint')}
        </Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  prices: { gap: space.xs },
  pending: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  words: { flex: 1 },
});
