import { loadAhead } from '@/start/loadAhead';
import { ScreenError } from '@/start/ScreenError';

export { RootLayout as default } from '@/start/RootLayout';
export { ScreenError as ErrorBoundary };

export const unstable_settings = { anchor: '(tabs)', screenErrorBoundary: ScreenError };

loadAhead(() => [
  import('./trip/[id]/index'),
  import('./(tabs)/index'),
  import('./(tabs)/my-trips'),
  import('./user-trip/[id]/index'),
  import('./public-trip/[shareToken]/index'),
  import('./day/[dayId]'),
  import('@/maps/view/DestinationMap'),
]);
