import { StyleSheet, View } from 'react-native';

import type { PendingAnonymousTrip } from '@/core/session/adoption';
import { useTexts } from '@/core/texts/useTexts';
import { Card } from '@/core/ui/Card';
import { Icon } from '@/core/ui/Icon';
import { pushOnce } from '@/core/ui/pushOnce';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { coverPhotoOf } from '@/trips/facts/coverPhoto';
import { tripAtHand } from '@/trips/open/tripAtHand';

import { TripCover } from './card/TripCover';
import { listTexts } from './listTexts';

/** As wide as the panel that it stands in can get. */
const WIDTH = 400;

/** The trip that a traveller without an account has planned: it is there, but in no list yet. */
export function PlannedTripCard({ trip: { tripId, name } }: { trip: PendingAnonymousTrip }) {
  const t = useTexts(listTexts);
  const atHand = tripAtHand('trip', tripId);
  return (
    <Card
      padded={false}
      label={[name, t('my_trips.not_saved_yet')].filter(Boolean).join(', ')}
      onPress={() => pushOnce(`/trip/${tripId}`)}
    >
      <TripCover
        place={name ?? ''}
        width={WIDTH}
        photo={(atHand && coverPhotoOf(atHand)) ?? undefined}
      />
      <View style={styles.row}>
        <View style={styles.words}>
          <Text size="title" weight="bold" numberOfLines={1}>
            {name}
          </Text>
          <Text size="small" color="textSecondary">
            {t('my_trips.not_saved_yet')}
          </Text>
        </View>
        <Icon name="chevron-forward" size={20} color="textSecondary" />
      </View>
    </Card>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: space.m, padding: space.l },
  words: { flex: 1 },
});
