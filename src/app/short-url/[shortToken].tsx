import { useRouteParams } from '@/core/ui/routeParams';
import { ShortLinkScreen } from '@/sharing/link/ShortLinkScreen';

export default function ShortLinkRoute() {
  const { shortToken = '', avatar } = useRouteParams<'shortToken' | 'avatar'>();
  return <ShortLinkScreen key={shortToken} code={shortToken} avatar={avatar} />;
}
