import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { Button } from '@/core/ui/Button';
import { space } from '@/core/ui/scale';
import { sailingPrice } from '@/offers/cruises/cabins';
import { trackingRow } from '@/offers/watches/trackingRow';
import type { PriceTracking } from '@/records/priceTracking';

import { EditWatchSheet } from '../add/EditWatchSheet';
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
  watch: PriceTracking;
  reload: () => Promise<void>;
  onStopped: () => void;
};

export function TrackingDetails({ watch, reload, onStopped }: Props) {
  const t = useTexts(trackingTexts, detailTexts, cabinTexts, commonTexts);
  const { issue } = trackingRow(useLocale(), watch);
  const [isPicking, setIsPicking] = useState(false);
  const [isEditing, setIsEditing] = useState(false);
  const isCruise = watch.kind === 'cruise';
  return (
    <>
      <View style={styles.head}>
        <TrackingHead watch={watch} />
        {(!isCruise || watch.current_price !== null) && <TrackingPrice watch={watch} showsAge />}
      </View>
      {watch.outdated && (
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
      {!watch.outdated && !issue && <BuySuggestionCard suggestion={watch.ai_recommendation} />}
      <PriceHistoryCard watch={watch} />
      {isCruise ? <CruiseOfferSection watch={watch} /> : <TrackedOfferSection watch={watch} />}
      <View style={styles.actions}>
        {isCruise && !watch.outdated && sailingPrice(watch.last_offer_summary ?? {}) && (
          <>
            <Button
              wide
              kind="secondary"
              title={t('cruise.change_cabin')}
              onPress={() => setIsPicking(true)}
            />
            <CabinPickerSheet
              visible={isPicking}
              watch={watch}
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
            <EditWatchSheet
              watch={isEditing ? watch : null}
              onClose={() => setIsEditing(false)}
              onChanged={() => void reload()}
            />
          </>
        )}
        <Button
          wide
          kind="end"
          title={t('flight_tracking.stop')}
          onPress={() => askToStop(watch, onStopped)}
        />
      </View>
    </>
  );
}

const styles = StyleSheet.create({
  head: { gap: space.m },
  actions: { gap: space.m },
});
