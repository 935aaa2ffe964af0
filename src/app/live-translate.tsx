import { Stack } from 'expo-router/stack';

import { useRouteParams } from '@/core/ui/routeParams';
import { LiveTranslateScreen } from '@/translate/live/screen/LiveTranslateScreen';

export default function LiveTranslateRoute() {
  const { user, other, keyboard } = useRouteParams<'user' | 'other' | 'keyboard'>();
  return (
    <>
      <Stack.Screen options={{ presentation: 'fullScreenModal', animation: 'slide_from_bottom' }} />
      <LiveTranslateScreen user={user} other={other} keyboard={keyboard} />
    </>
  );
}
