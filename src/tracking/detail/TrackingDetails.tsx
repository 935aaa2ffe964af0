import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { Button } from '@/core/ui/Button';
import { space } from '@/core/ui/scale';
import { sailingPrice } from '@/offers/cruises/cabins';
import { trackingRow } from '@/offers/trackings/trackingRow';
import type { PriceTracking } from '@/records/priceTracking';

import { EditTrackingSheet } from '../add/EditTrackingSheet';
import { askToStop } from '../list/askToStop';
import { trackingTexts } from '../list/trackingTexts';
import { BuySuggestionCard } from './BuySuggestionCard';
import { CabinPickerSheet } from './CabinPickerSheet';
import { cabinTexts } from './cabinTexts';
import { CruiseOfferSection } from './CruiseOfferSection';
import { detailTexts } from './detailTexts';
import { PriceHistoryCard } from './PriceHistoryCard';
import { TrackedOfferSection } from './TrackedOfferSection';
import { TrackingHead } from './TrackingHead';
import { TrackingPrice } from './TrackingPrice';

type Props = {
  tracking: PriceTracking;
  reload: () => Promise<void>;
  onStopped: () => void;
};

export function TrackingDetails({ tracking, reload, onStopped }: Props) {
  const t = useTexts(trackingTexts, detailTexts, cabinTexts, commonTexts);
  const { issue } = trackingRow(useLocale(), tracking);
  const [isPicking, setIsPicking] = useState(false);
  const [isEditing, setIsEditing] = useState(false);
  const isCruise = tracking.kind === 'cruise';
  return (
    <>
      <View style={styles.head}>
        <TrackingHead tracking={tracking} />
        {(!isCruise || tracking.current_price !== null) && (
          <TrackingPrice tracking={tracking} showsAge />
        )}
      </View>
      {tracking.outdated && (
        <Banner
          icon="clock"
          title={t('price_tracking.outdated')}
          text={t('price_tracking.outdated_hint')}
        />
      )}
      {issue && (
        <Banner kind="warning" text={issue.message}>
          {issue.isFixable && (
            <Button
              small
              kind="secondary"
              title={t('trip_trackings.fix_destination')}
              onPress={() => setIsEditing(true)}
            />
          )}
        </Banner>
      )}
      {!tracking.outdated && !issue && (
        <BuySuggestionCard suggestion={tracking.ai_recommendation} />
      )}
      <PriceHistoryCard tracking={tracking} />
      {isCruise ? (
        <CruiseOfferSection tracking={tracking} />
      ) : (
        <TrackedOfferSection tracking={tracking} />
      )}
      <View style={styles.actions}>
        {isCruise && !tracking.outdated && sailingPrice(tracking.last_offer_summary ?? {}) && (
          <>
            <Button
              wide
              kind="secondary"
              title={t('cruise.change_cabin')}
              onPress={() => setIsPicking(true)}
            />
            <CabinPickerSheet
              visible={isPicking}
              tracking={tracking}
              onClose={() => setIsPicking(false)}
              onDone={() => void reload()}
            />
          </>
        )}
        {!isCruise && (
          <>
            <Button
              wide
              kind="secondary"
              icon="edit"
              title={t('common.edit')}
              onPress={() => setIsEditing(true)}
            />
            <EditTrackingSheet
              tracking={isEditing ? tracking : null}
              onClose={() => setIsEditing(false)}
              onChanged={() => void reload()}
            />
          </>
        )}
        <Button
          wide
          kind="end"
          title={t('flight_tracking.stop')}
          onPress={() => askToStop(tracking, onStopped)}
        />
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  head: { gap: space.m },
  actions: { gap: space.m },
});
