import { fetchAllCode } from '@/platform/app/allCode';
import { loadAhead, provideTabs } from '@/start/loadAhead';
import { ScreenError } from '@/start/ScreenError';

export { RootLayout as default } from '@/start/RootLayout';
export { ScreenError as ErrorBoundary };

export const unstable_settings = { anchor: '(tabs)', screenErrorBoundary: ScreenError };

const tabs = {
  '/plan': () => import('./(tabs)/plan'),
  '/': () => import('./(tabs)/index'),
  '/my-trips': () => import('./(tabs)/my-trips'),
};
provideTabs(tabs);
loadAhead([
  tabs['/plan'],
  tabs['/'],
  () => import('@/talk/screen/turnRecords'),
  async () => (await import('@/talk/turn/readPhrases')).readPhrases(),
  // My Trips can show them beside the list, and would bring them all at once.
  () => import('./trip/[id]/index'),
  () => import('./day/[dayId]'),
  () => import('./user-trip/[id]/preview'),
  tabs['/my-trips'],
  () => import('@/maps/view/DestinationMap'),
  () => import('./user-trip/[id]/index'),
  () => import('./public-trip/[shareToken]/index'),
  () => import('./(tabs)/profile'),
  () => import('./notifications'),
  // Whatever else is opened may be opened without a network.
  fetchAllCode,
]);
