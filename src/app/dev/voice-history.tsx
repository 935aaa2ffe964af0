import { useEffect } from 'react';

import { ENV } from '@/core/client/env';
import { useRouteParams } from '@/core/ui/routeParams';
import { Text } from '@/core/ui/Text';
import { Redirect } from '@/core/ui/Redirect';
import { FIRST_TAB } from '@/start/firstTab';
import { NotFoundScreen } from '@/start/NotFoundScreen';

/** For developers: puts `seed` questions in place of the conversation or, with `clear=1`, empties it. */
export default function DevVoiceHistory() {
  const { seed, clear } = useRouteParams<'seed' | 'clear'>();
  const isCleared = clear === '1';
  useEffect(() => {
    if (!ENV.IS_DEVELOPMENT || !(seed || isCleared)) return;
    import('@/talk/history/seededVoiceHistory')
      .then(({ seedVoiceHistory }) => seedVoiceHistory(Number(seed ?? 0)))
      .catch((error) => console.warn('[DevVoiceHistory] failed:', error));
  }, [seed, isCleared]);
  if (!ENV.IS_DEVELOPMENT) return <NotFoundScreen />;
  return (
    <>
      <Text align="center">
        voice history: {seed ? `seeded ${seed}` : isCleared ? 'cleared' : 'kept'}
      </Text>
      <Redirect key={[seed, clear].join()} href={FIRST_TAB} />
    </>
  );
}
