/*
 * Draws a warning above a list of stays without a position, each with its nights and a button to
 * pin it. It holds no state: the caller supplies the list and decides in `onPin` what pinning
 * does.
 */
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { Button } from '@/core/ui/Button';
import { Card } from '@/core/ui/Card';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';

import { saveTexts } from '../saveTexts';
import type { UnpinnedStay } from './unpinnedNights';

/**
 * `onPin` gets the whole stay, because the caller needs its day and its stop key to find it again.
 */
type Props = { stays: readonly UnpinnedStay[]; onPin: (stay: UnpinnedStay) => void };

/** Names the stays that the offline map would miss, while there is time to place them. */
export function UnpinnedStaysCheck({ stays, onPin }: Props) {
  const t = useTexts(saveTexts);
  const count = stays.length;
  // The list is also empty while the lookup is still running, so no warning flashes up before a
  // stay is found.
  if (!count) return null;
  // One place can be listed twice, as when nights 3 and 5 are spent there but not night 4, so the
  // key is made of day and row. Equal first and last nights get the wording for a single night.
  return (
    <View style={styles.check}>
      <Banner
        kind="warning"
        title={t('offlineDownload.stays_title', { count })}
        text={t('offlineDownload.stays_body', { count })}
      />
      {stays.map((stay) => (
        <Card key={`${stay.dayId} ${stay.tripDayDestinationId}`} style={styles.stay}>
          <View style={styles.words}>
            <Text weight="bold" numberOfLines={2}>
              {stay.name}
            </Text>
            <Text size="small" color="textSecondary">
              {stay.firstNight === stay.lastNight
                ? t('offlineDownload.stay_night', { night: stay.firstNight })
                : t('offlineDownload.stay_nights', { from: stay.firstNight, to: stay.lastNight })}
            </Text>
          </View>
          <Button
            small
            kind="secondary"
            icon="pin"
            title={t('offlineDownload.stay_pin')}
            label={t('offlineDownload.stay_pin_label', { name: stay.name })}
            onPress={() => onPin(stay)}
          />
        </Card>
      ))}
      <Text size="small" color="textSecondary">
        {t('offlineDownload.pin_offline_info')}
      </Text>
    </View>
  );
}

/**
 * `words` takes the width that the button leaves, so that a long name wraps and is cut after two
 * lines.
 */
const styles = StyleSheet.create({
  check: { gap: space.m },
  stay: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  words: { flex: 1 },
});
