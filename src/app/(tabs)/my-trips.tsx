import { useEffect } from 'react';

import { MyTripsScreen } from '@/trips/list/MyTripsScreen';

export default function MyTripsTab() {
  // The next press mostly opens a trip.
  useEffect(() => void import('../user-trip/[id]/index').catch(() => undefined), []);
  return <MyTripsScreen />;
}
