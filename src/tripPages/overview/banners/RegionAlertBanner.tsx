import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import { firstRows } from '@/core/tools/firstRows';
import { Banner } from '@/core/ui/Banner';
import { Button } from '@/core/ui/Button';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { formatDay } from '@/trips/words/formatDay';
import { joinSentences } from '@/wording/joinSentences';

import type { Overview } from '../overview.types';
import { bannerTexts } from './bannerTexts';

const SHOWN = 3;

/** Stops that may stand in the wrong place: some are put right, others the traveller has to check. */
export function RegionAlertBanner({ page: { trip } }: { page: Overview }) {
  const t = useTexts(bannerTexts);
  const locale = useLocale();
  const [isHidden, setHidden] = useState(false);
  const [isLong, setLong] = useState(false);
  const { count = 0, correcting = 0, needs_review: toCheck = 0 } = trip.region_alert ?? {};
  if (isHidden || !count) return null;
  const stops = trip.region_alert?.destinations ?? [];
  const first = firstRows(stops, SHOWN);
  const more = stops.length - first.length;
  const sentences = [
    t('region_alert.summary', { count }),
    toCheck === 0 && t('region_alert.correcting_all'),
    toCheck > 0 && correcting > 0 && t('region_alert.correcting', { count: correcting }),
    toCheck > 0 && t('region_alert.needs_review', { count: toCheck }),
  ];
  return (
    <Banner
      kind="warning"
      icon="pin"
      title={`${t('region_alert.title')} (${count})`}
      text={joinSentences(sentences)}
    >
      <View style={styles.stops}>
        {(isLong ? stops : first).map(({ id, day, name, status }) => (
          <View key={id} accessible style={styles.stop}>
            <Text size="small" weight="bold" style={styles.name}>
              {name}
            </Text>
            <Text size="caption">
              {[
                formatDay(locale, day),
                t(
                  status === 'needs_review'
                    ? 'region_alert.status_needs_review'
                    : 'region_alert.status_correcting',
                ),
              ].join(' · ')}
            </Text>
          </View>
        ))}
      </View>
      {more > 0 && (
        <Button
          kind="secondary"
          small
          icon={isLong ? 'chevron-up' : 'chevron-down'}
          title={
            isLong ? t('region_alert.show_less') : t('region_alert.show_more', { count: more })
          }
          onPress={() => setLong(!isLong)}
        />
      )}
      <Button
        kind="secondary"
        small
        icon="close"
        title={t('region_alert.dismiss')}
        onPress={() => setHidden(true)}
      />
    </Banner>
  );
}

const styles = StyleSheet.create({
  stops: { width: '100%', gap: space.s },
  stop: { gap: 0 },
  name: { flexShrink: 1 },
});
