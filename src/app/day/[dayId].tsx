import { useRouteParams } from '@/core/ui/routeParams';
import { type DayParam, readDayAddress } from '@/tripPages/day/dayAddress';
import { DayScreen } from '@/tripPages/day/DayScreen';

export default function DayItineraryDetailsScreen() {
  const params = useRouteParams<DayParam>();
  return <DayScreen key={params.dayId} address={readDayAddress(params)} />;
}
