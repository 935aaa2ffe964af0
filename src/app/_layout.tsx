import { loadAhead } from '@/start/loadAhead';
import { ScreenError } from '@/start/ScreenError';

export { RootLayout as default } from '@/start/RootLayout';
export { ScreenError as ErrorBoundary };

export const unstable_settings = { anchor: '(tabs)', screenErrorBoundary: ScreenError };

loadAhead(() => [import('./user-trip/[id]/index'), import('./day/[dayId]')]);
