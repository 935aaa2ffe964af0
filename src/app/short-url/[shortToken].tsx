import { useRouteParams } from '@/core/ui/routeParams';
import { ShortLinkScreen } from '@/sharing/link/ShortLinkScreen';

export default function ShortLinkRoute() {
  const { shortToken = '' } = useRouteParams<'shortToken'>();
  return <ShortLinkScreen key={shortToken} code={shortToken} />;
}
