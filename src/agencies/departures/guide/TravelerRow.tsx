import { StyleSheet, View } from 'react-native';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { Icon } from '@/core/ui/Icon';
import { openLink } from '@/core/ui/links';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useNow } from '@/core/ui/useNow';
import type { GuidedTraveler } from '@/records/departure';
import { localToday } from '@/trips/facts/tripDates';
import { earlierDay, timeOfDay } from '@/trips/words/timeOfDay';

import { guideTexts } from './guideTexts';

/** Where a traveller was last, and whether they need help. */
export function TravelerRow({ traveler }: { traveler: GuidedTraveler }) {
  const t = useTexts(guideTexts);
  const locale = useLocale();
  const today = useNow(localToday);
  const { name, sos, checked_in_at: at, location_name: place, watch_url: map } = traveler;
  const ink = sos ? 'errorText' : 'text';
  return (
    <View style={styles.row}>
      <Icon name={sos ? 'warning' : 'pin'} color={sos ? 'errorText' : 'primary'} />
      <View style={styles.words}>
        <Text weight="bold" color={ink}>
          {sos ? `${name} · ${t('agency_guide.sos')}` : name}
        </Text>
        <Text size="small" color="textSecondary">
          {at
            ? [
                t('agency_guide.checked_in', { time: timeOfDay(at) }),
                earlierDay(locale, at, today),
                place,
              ]
                .filter(Boolean)
                .join(' · ')
            : t('agency_guide.no_checkin_yet')}
        </Text>
      </View>
      {!!map && (
        <Button
          small
          kind={sos ? 'danger' : 'quiet'}
          title={t('agency_guide.open_map')}
          about={name}
          onPress={() => void openLink(map)}
        />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  words: { flex: 1 },
});
