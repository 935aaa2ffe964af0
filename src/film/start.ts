import { sendWhenPossible } from '@/core/outbox/sendWhenPossible';

/** Before the session is restored. */
export function startFilm(): void {
  sendWhenPossible(
    ['trip_videos_waiting'],
    async () => (await import('./video/videoOutbox')).videoSender,
    { stays: true, large: true },
  );
}
