import { StyleSheet, View } from 'react-native';
import { useState } from 'react';

import { useTexts } from '@/core/texts/useTexts';
import type { Trip } from '@/records/trip';
import { TripOverview } from '../overview/TripOverview';

import { CopyTripBar, RoomForCopyBar } from './CopyTripBar';
import { publicTripTexts } from './publicTripTexts';

type Props = {
  shareToken: string;
  /** "trip" when the link names a trip that nobody keeps yet. */
  tripType?: string;
};

/** A trip that its owner has made public, for anyone who has its link. */
export function PublicTripView({ shareToken, tripType }: Props) {
  const t = useTexts(publicTripTexts);
  const [trip, setTrip] = useState<Trip | null>(null);
  return (
    <View style={styles.fill}>
      <RoomForCopyBar>
        <TripOverview
          address={{
            id: null,
            type: 'public_trip',
            shareToken,
            publicSource: tripType === 'trip' ? 'trip' : 'user_trip_preference',
          }}
          title={t('featured_trip.title')}
          onTripLoaded={setTrip}
        />
      </RoomForCopyBar>
      {trip && <CopyTripBar trip={trip} shareToken={trip.share_token || shareToken} />}
    </View>
  );
}

const styles = StyleSheet.create({ fill: { flex: 1 } });
