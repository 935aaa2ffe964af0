import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Card } from '@/core/ui/Card';
import { ProgressBar } from '@/core/ui/ProgressBar';
import { radius, space } from '@/core/ui/scale';
import { Skeleton } from '@/core/ui/Skeleton';
import { Text } from '@/core/ui/Text';
import { joinNames, searchLineNames } from '@/offers/cruises/cruiseLines';
import { CABIN_CATEGORIES } from '@/records/cruiseSailing';

import { cruiseResultTexts } from './cruiseResultTexts';
import type { CruiseResultsState } from './useCruiseResults';

/** In most cases all is there after a minute. The bar never claims to be at its end. */
const percentAfter = (ms: number) => Math.round(Math.min(0.9, 0.08 + ms / 60_000) * 100);

export function CruisesOnTheirWay({ answer, waited }: CruiseResultsState) {
  const t = useTexts(cruiseResultTexts);
  return (
    <View style={styles.all}>
      {answer && (
        <Card style={styles.card}>
          <Text heading weight="bold" aria-live="polite">
            {t('cruise.first_load_title')}
          </Text>
          <Text size="small" color="textSecondary">
            {t('cruise.first_load_subtitle', { lines: joinNames(searchLineNames(answer)) })}
          </Text>
          <ProgressBar percent={percentAfter(waited)} label={t('cruise.first_load_title')} />
          <Text size="small">{t('cruise.first_load_leave')}</Text>
        </Card>
      )}
      {[0, 1, 2].map((i) => (
        <Card key={i} style={styles.card}>
          <Skeleton width="60%" height={22} />
          <Skeleton width="85%" />
          <View style={styles.cabins}>
            {CABIN_CATEGORIES.map((category) => (
              <Skeleton
                key={category}
                width="22%"
                height={52}
                radius={radius.m}
                style={styles.cabin}
              />
            ))}
          </View>
        </Card>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  all: { gap: space.l },
  card: { gap: space.m },
  cabins: { flexDirection: 'row', gap: space.xs },
  cabin: { flexGrow: 1 },
});
