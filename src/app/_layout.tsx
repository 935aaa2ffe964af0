import { loadAhead, loadTabsAhead } from '@/start/loadAhead';
import { ScreenError } from '@/start/ScreenError';

export { RootLayout as default } from '@/start/RootLayout';
export { ScreenError as ErrorBoundary };

export const unstable_settings = { anchor: '(tabs)', screenErrorBoundary: ScreenError };

loadTabsAhead({
  '/plan': () => import('./(tabs)/plan'),
  '/': () => import('./(tabs)/index'),
  '/my-trips': () => import('./(tabs)/my-trips'),
});
loadAhead(() => [
  import('@/talk/screen/turnRecords'),
  import('./(tabs)/profile'),
  import('./notifications'),
  import('./trip/[id]/index'),
  import('./user-trip/[id]/index'),
  import('./public-trip/[shareToken]/index'),
  import('./day/[dayId]'),
  import('@/maps/view/DestinationMap'),
]);
