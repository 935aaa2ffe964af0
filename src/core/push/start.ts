/** The notification service loads beside the first screen, not before it. */
export function startPush(): void {
  import('./followPushes')
    .then(({ followPushes }) => followPushes())
    .catch((error: Error) => console.warn('[push] not started:', error.message));
}
