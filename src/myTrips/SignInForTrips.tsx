import { useFocusEffect } from 'expo-router';
import { useState } from 'react';

import { SignInPanel } from '@/account/signIn/SignInPanel';
import { getPendingAnonymousTrip, type PendingAnonymousTrip } from '@/core/session/adoption';

import { PlannedTripCard } from './PlannedTripCard';

/** In place of the list. Who has planned a trip already finds it here, and sees what an account is for. */
export function SignInForTrips({ onSuccess }: { onSuccess: () => void }) {
  const [planned, setPlanned] = useState<PendingAnonymousTrip | null>();
  useFocusEffect(() => {
    let here = true;
    void getPendingAnonymousTrip().then((trip) => here && setPlanned(trip));
    return () => void (here = false);
  });
  if (planned === undefined) return null;
  return (
    <SignInPanel
      variant="centered"
      reason="my_trips"
      head={planned && <PlannedTripCard trip={planned} />}
      onSuccess={onSuccess}
    />
  );
}
