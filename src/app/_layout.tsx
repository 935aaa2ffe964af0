import { ScreenError } from '@/start/ScreenError';

export { RootLayout as default } from '@/start/RootLayout';
export { ScreenError as ErrorBoundary };

export const unstable_settings = { anchor: '(tabs)', screenErrorBoundary: ScreenError };
