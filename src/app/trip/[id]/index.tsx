import { useLocalSearchParams } from 'expo-router';

import { TripScreen } from '@/trips/overview/TripScreen';

export default function TripDetailScreen() {
  const { id } = useLocalSearchParams<{ id: string }>();
  return <TripScreen key={id} id={Number(id)} kind="trip" />;
}
