import { useEffect } from 'react';

import { ENV } from '@/core/client/env';
import { useRouteParams } from '@/core/ui/routeParams';
import { Text } from '@/core/ui/Text';
import { Redirect } from '@/core/ui/Redirect';
import { NotFoundScreen } from '@/start/NotFoundScreen';

/** For developers: begins to read the photos in `dir`, and makes way. */
export default function DevOcrCheck() {
  const { dir, prepare } = useRouteParams<'dir' | 'prepare'>();
  useEffect(() => {
    if (!ENV.IS_DEVELOPMENT || !dir) return;
    import('@/languages/check/runOcrCheck')
      .then(({ runOcrCheck }) => runOcrCheck({ dir, prepare }))
      .catch((error) => console.warn('[OcrCheck] failed:', error));
  }, [dir, prepare]);
  if (!ENV.IS_DEVELOPMENT) return <NotFoundScreen />;
  return (
    <>
      <Text align="center">OCR check: starting</Text>
      <Redirect key={[dir, prepare].join()} href="/(tabs)/audio" />
    </>
  );
}
