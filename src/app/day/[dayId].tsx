import { useLocalSearchParams } from 'expo-router';

import { DayScreen } from '@/trips/day/DayScreen';

export default function DayItineraryDetailsScreen() {
  const { dayId, tripType } = useLocalSearchParams<{ dayId: string; tripType?: string }>();
  return <DayScreen key={dayId} id={Number(dayId)} tripType={tripType ?? 'trip'} />;
}
