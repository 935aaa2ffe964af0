import { useLocalSearchParams } from 'expo-router';

import { TripScreen } from '@/trips/overview/TripScreen';

export default function UserTripScreen() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return <TripScreen key={id} id={Number(id)} kind="user_trip" />;
}
