import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Card } from '@/core/ui/Card';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

import type { DayPage } from '../day.types';
import { noteUsage } from '../noteUsage';
import { ExtraRow } from './ExtraRow';
import { extrasOfDay } from './extrasOfDay';
import { extraTexts } from './extraTexts';

/** What the agency that leads the trip offers on this day, beside what is part of it. */
export function AgencyExtras({ page }: { page: DayPage }) {
  const t = useTexts(extraTexts);
  const { colors } = useColors();
  const { number, extras } = extrasOfDay(page);
  const { brand: agency, guide } = page.trip?.agency_departure ?? {};
  const brand = agency?.name;
  return (
    <View style={styles.block}>
      <Text heading size="title" weight="bold">
        {brand
          ? t('agency_tools.extras.header', { brand })
          : t('agency_tools.extras.header_generic')}
      </Text>
      <Card padded={false}>
        {extras.map((extra, i) => (
          <View key={extra.id} style={i > 0 && [styles.ruled, { borderColor: colors.border }]}>
            <ExtraRow
              extra={extra}
              dayNumber={number}
              guide={guide}
              onPress={() => noteUsage(page, 'extra_click')}
            />
          </View>
        ))}
      </Card>
    </View>
  );
}

const styles = StyleSheet.create({
  block: { gap: space.m },
  ruled: { borderTopWidth: StyleSheet.hairlineWidth },
});
