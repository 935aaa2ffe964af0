import { Stack } from 'expo-router/stack';

import { useRouteParams } from '@/core/ui/routeParams';
import { LiveTranslateScreen } from '@/translate/live/screen/LiveTranslateScreen';

export default function LiveTranslateRoute() {
  const asked = useRouteParams<'user' | 'other' | 'keyboard' | 'say' | 'numbers'>();
  return (
    <>
      <Stack.Screen options={{ presentation: 'fullScreenModal', animation: 'slide_from_bottom' }} />
      <LiveTranslateScreen {...asked} />
    </>
  );
}
