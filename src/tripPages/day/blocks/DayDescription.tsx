import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { RichText } from '@/core/ui/RichText';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';

import type { DayPage } from '../day.types';
import { dayTexts } from '../dayTexts';

/** The day told in words, hour by hour. */
export function DayDescription({ page: { day } }: { page: DayPage }) {
  const t = useTexts(dayTexts);
  return (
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
  );
}

const styles = StyleSheet.create({ block: { gap: space.m } });
