import { useFocusEffect } from 'expo-router';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { SignInPanel } from '@/account/signIn/SignInPanel';
import { getPendingAnonymousTrips, type PendingAnonymousTrip } from '@/core/session/adoption';
import { whileCurrent } from '@/core/tools/latest';
import { space } from '@/core/ui/scale';

import { PlannedTripCard } from './PlannedTripCard';

/** In place of the list. Who has planned trips already finds them here, and sees what an account is for. */
export function SignInForTrips({ onSuccess }: { onSuccess: () => void }) {
  const [planned, setPlanned] = useState<PendingAnonymousTrip[]>();
  useFocusEffect(() =>
    whileCurrent((isCurrent) => {
      void getPendingAnonymousTrips().then((trips) => isCurrent() && setPlanned(trips.reverse()));
    }),
  );
  if (!planned) return null;
  return (
    <SignInPanel
      variant="centered"
      reason="my_trips"
      head={
        planned.length ? (
          <View style={styles.planned}>
            {planned.map((trip) => (
              <PlannedTripCard key={trip.tripId} trip={trip} />
            ))}
          </View>
        ) : null
      }
      onSuccess={onSuccess}
    />
  );
}

const styles = StyleSheet.create({ planned: { gap: space.m } });
