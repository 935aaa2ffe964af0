import { useEffect } from 'react';

import { ENV } from '@/core/client/env';
import { useRouteParams } from '@/core/ui/routeParams';
import { Text } from '@/core/ui/Text';
import { Redirect } from '@/core/ui/Redirect';
import { FIRST_TAB } from '@/start/firstTab';
import { NotFoundScreen } from '@/start/NotFoundScreen';

/** For developers: begins to compare the speech engines by the recordings in `dir`, and makes way. */
export default function DevSttCheck() {
  const { dir, engines, langs, prepare } = useRouteParams<
    'dir' | 'engines' | 'langs' | 'prepare'
  >();
  useEffect(() => {
    if (!ENV.IS_DEVELOPMENT || !dir) return;
    import('@/languages/check/runSttCheck')
      .then(({ runSttCheck }) => runSttCheck({ dir, engines, langs, prepare }))
      .catch((error) => console.warn('[SttCheck] failed:', error));
  }, [dir, engines, langs, prepare]);
  if (!ENV.IS_DEVELOPMENT) return <NotFoundScreen />;
  return (
    <>
      <Text>STT check: starting</Text>
      <Redirect key={[dir, engines, langs, prepare].join()} href={FIRST_TAB} />
    </>
  );
}
