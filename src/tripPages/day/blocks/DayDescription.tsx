import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { RefreshSwap } from '@/core/ui/RefreshSwap';
import { RichText } from '@/core/ui/RichText';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { dayChangeOf } from '@/plan/postPlan/dayChange';

import type { DayPage } from '../day.types';
import { dayTexts } from '../dayTexts';

/** The day told in words, hour by hour. */
export function DayDescription({ page: { day, postPlan, stopEdit } }: { page: DayPage }) {
  const t = useTexts(dayTexts);
  const { seq, isReloading } = dayChangeOf(postPlan, day);
  const { textSeq, quiet } = stopEdit.state;
  return (
    <RefreshSwap seq={(seq ?? 0) + textSeq} hold={isReloading || stopEdit.busy || quiet}>
      <View style={styles.block}>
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
    </RefreshSwap>
  );
}

const styles = StyleSheet.create({ block: { gap: space.m } });
