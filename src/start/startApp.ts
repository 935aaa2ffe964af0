import { session } from '@/core/session/session';

/** What begins before the first screen is drawn. */
export function startApp(): void {
  void session.start();
}
