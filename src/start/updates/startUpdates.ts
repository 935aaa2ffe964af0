import { session } from '@/core/session/session';
import { appState } from '@/platform/app/appState';
import { applyAppOrientationLock } from '@/platform/screen/orientation';

/** Keeps the app current: looks at its start, and whenever the traveller comes back to it. */
export function startUpdates(): void {
  const check = async () => (await import('./checkForUpdates')).checkForUpdates();
  appState.onChange((active) => active && void check());
  void session.restored().then(check);
  applyAppOrientationLock();
}
