import { StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { Banner } from '@/core/ui/Banner';
import { LoadingOverlay } from '@/core/ui/LoadingOverlay';
import { RefreshSwap } from '@/core/ui/RefreshSwap';
import { RichText } from '@/core/ui/RichText';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useNetworkState } from '@/core/ui/useNetworkState';
import { dayChangeOf } from '@/plan/postPlan/dayChange';
import { queuedEdits, shownEdits } from '@/trips/edits/placeQueue';

import type { DayPage } from '../day.types';
import { dayTexts } from '../dayTexts';

/** The day told in words, hour by hour. */
export function DayDescription({ page }: { page: DayPage }) {
  const { day, postPlan, stopEdit, isUpdating } = page;
  const t = useTexts(dayTexts, commonTexts);
  const { seq, isReloading } = dayChangeOf(postPlan, day);
  const { textSeq, quiet } = stopEdit.state;
  const { online } = useNetworkState();
  const isChanged = useStore(queuedEdits, (queued) =>
    shownEdits(queued, page.address).some(({ request }) => request.dayId === day.id),
  );
  return (
    <RefreshSwap seq={(seq ?? 0) + textSeq} hold={isReloading || stopEdit.busy || quiet}>
      <View style={styles.block}>
        {isUpdating && (
          <LoadingOverlay position="inline" message={t('user_trip_editor.day_updating')} />
        )}
        {isChanged && !online && <Banner icon="cloud-off" text={t('day.text_waits')} />}
        <View aria-hidden={isUpdating} style={[styles.block, isUpdating && styles.outdated]}>
          {!!day.summary && (
            <>
              <Text heading size="title" weight="bold">
                {t('trip.day_summary')}
              </Text>
              <Text>{day.summary}</Text>
            </>
          )}
          {!!day.details && <RichText html={day.details} />}
        </View>
      </View>
    </RefreshSwap>
  );
}

const styles = StyleSheet.create({ block: { gap: space.m }, outdated: { opacity: 0.35 } });
