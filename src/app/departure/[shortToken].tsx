import { DepartureJoinScreen } from '@/agencies/departures/join/DepartureJoinScreen';
import { useRouteParams } from '@/core/ui/routeParams';
import type { JoinSource } from '@/records/departure';

const SOURCES: readonly string[] = ['link', 'qr', 'code', 'app'] satisfies JoinSource[];

export default function DepartureRoute() {
  const { shortToken = '', source = '' } = useRouteParams<'shortToken' | 'source'>();
  return (
    <DepartureJoinScreen
      key={shortToken}
      given={shortToken}
      source={SOURCES.includes(source) ? (source as JoinSource) : 'link'}
    />
  );
}
