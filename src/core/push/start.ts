import { session } from '../session/session';

/** The notification service loads beside the first screen, not before it. */
export function startPush(): void {
  // What the phone shows outside the app names trips, and what others have written.
  session.onLeaving('account', {
    clear: async () => (await import('@/platform/notices/notices')).notices.dismissAll(),
  });
  import('./followPushes')
    .then(({ followPushes }) => followPushes())
    .catch((error: Error) => console.warn('[push] not started:', error.message));
}
