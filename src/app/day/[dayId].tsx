import { useRouteParams } from '@/core/ui/routeParams';
import { type DayParam, readDayAddress } from '@/trips/day/dayAddress';
import { DayScreen } from '@/trips/day/DayScreen';

export default function DayItineraryDetailsScreen() {
  const params = useRouteParams<DayParam>();
  return <DayScreen key={params.dayId} address={readDayAddress(params)} />;
}
