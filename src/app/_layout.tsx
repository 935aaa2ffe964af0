export { RootLayout as default } from '@/start/RootLayout';
export { ScreenError as ErrorBoundary } from '@/start/ScreenError';
import { ScreenError } from '@/start/ScreenError';

export const unstable_settings = { anchor: '(tabs)', screenErrorBoundary: ScreenError };
