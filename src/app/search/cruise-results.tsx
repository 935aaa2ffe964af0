import { useRouteParams } from '@/core/ui/routeParams';
import {
  type CruiseResultsAddress,
  hasOpener,
  readCruiseForm,
} from '@/search/criteria/cruiseResultsRoute';
import { CruiseResults } from '@/search/results/cruises/CruiseResults';

export default function CruiseResultsRoute() {
  const address = useRouteParams<keyof CruiseResultsAddress>();
  return (
    <CruiseResults
      form={readCruiseForm(address)}
      hasOpener={hasOpener(address)}
      tripId={Number(address.trip_preference_id) || undefined}
    />
  );
}
