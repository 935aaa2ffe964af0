import { ENV } from '@/core/client/env';
import { useLoaded } from '@/core/client/useLoaded';
import { Redirect } from '@/core/ui/Redirect';
import { useRouteParams } from '@/core/ui/routeParams';
import { NotFoundScreen } from '@/start/NotFoundScreen';

const follow = (link: string): Promise<string | null> =>
  import('@/start/links/followDevLink')
    .then(({ followDevLink }) => followDevLink(link))
    .catch((error) => {
      console.warn('[DevLink] failed:', error);
      return null;
    });

/** For developers: follows a link such as mobile://goto?path=/profile, and makes way. */
export default function DevLink() {
  const { link = '' } = useRouteParams<'link'>();
  const { data: target } = useLoaded(ENV.IS_DEVELOPMENT ? follow : null, link);
  if (!ENV.IS_DEVELOPMENT || target === null) return <NotFoundScreen />;
  return target && <Redirect href={target} />;
}
