/*
 * Shows a card for a trip known only by its id and perhaps a name, and opens that trip when
 * pressed. The line beneath the name depends on whether the trip is among those in planning now.
 * The photo comes from the recently opened trips, if this one is there.
 */
import { StyleSheet, View } from 'react-native';

import type { PendingAnonymousTrip } from '@/core/session/adoption';
import { useTexts } from '@/core/texts/useTexts';
import { Card } from '@/core/ui/Card';
import { Icon } from '@/core/ui/Icon';
import { pushOnce } from '@/core/ui/pushOnce';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { nuviTexts } from '@/plan/nuvi/nuviTexts';
import { useTripsInPlanning } from '@/plan/run/useTripsInPlanning';
import { coverPhotoOf } from '@/trips/facts/coverPhoto';
import { recentTrips } from '@/trips/open/recentTrips';

import { TripCover } from './card/TripCover';
import { listTexts } from './listTexts';

/** As wide as the panel can get in which a newcomer is asked to sign in. */
const WIDTH = 400;

/**
 * Given by the list, which passes its own room; without it the card takes 400.
 */
type Props = { trip: Pick<PendingAnonymousTrip, 'tripId' | 'name'>; width?: number };

/** A trip that is in no list yet: it is still being written, or its traveller has no account. */
export function PlannedTripCard({ trip: { tripId, name }, width = WIDTH }: Props) {
  const t = useTexts(listTexts, nuviTexts);
  // Asked anew on each render, so the line can change from planning to not saved.
  const isWritten = useTripsInPlanning().some(({ id }) => id === tripId);
  // Empty names are dropped, so the status moves up: 'Porto' gives that title and one line
  // beneath, while no name makes the status the title and leaves `more` empty.
  const [title, ...more] = [
    name,
    t(isWritten ? 'nuvi_plan.line_planning' : 'my_trips.not_saved_yet'),
  ].filter(Boolean);
  // May find nothing. The cover then gets no photo, only the place, which is an empty text for a
  // trip without a name.
  const recent = recentTrips.get({ id: tripId, type: 'trip' });
  return (
    <Card
      padded={false}
      label={[title, ...more].join(', ')}
      onPress={() => pushOnce(`/trip/${tripId}`)}
    >
      <TripCover
        place={name ?? ''}
        width={width}
        photo={(recent && coverPhotoOf(recent.trip)) ?? undefined}
      />
      <View style={styles.row}>
        <View style={styles.words}>
          <Text size="title" weight="bold" numberOfLines={2}>
            {title}
          </Text>
          {more.map((line) => (
            <Text key={line} size="small" color="textSecondary">
              {line}
            </Text>
          ))}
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
