import { useEffect, useState } from 'react';

import { ENV } from '@/core/client/env';
import { whileCurrent } from '@/core/tools/latest';
import { Redirect } from '@/core/ui/Redirect';
import { useRouteParams } from '@/core/ui/routeParams';
import { NotFoundScreen } from '@/start/NotFoundScreen';

/** For developers: follows a link such as mobile://goto?path=/profile, and makes way. */
export default function DevLink() {
  const { link = '' } = useRouteParams<'link'>();
  const [target, setTarget] = useState<string | null>();
  useEffect(() => {
    if (!ENV.IS_DEVELOPMENT) return;
    return whileCurrent((isCurrent) => {
      import('@/start/links/followDevLink')
        .then(({ followDevLink }) => followDevLink(link))
        .catch((error) => void console.warn('[DevLink] failed:', error))
        .then((found) => isCurrent() && setTarget(found ?? null));
    });
  }, [link]);
  if (!ENV.IS_DEVELOPMENT || target === null) return <NotFoundScreen />;
  return target && <Redirect href={target} />;
}
