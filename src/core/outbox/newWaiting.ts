import { presentUser } from './presentUser';
import type { Waiting } from './outbox.types';
import { clock } from '@/platform/clock/clock';

/** The marks of an entry that the present user adds now. */
export const newWaiting = (client_key: string): Waiting => ({
  client_key,
  userId: presentUser() ?? undefined,
  createdAt: clock.now(),
  attempts: 0,
  nextAttemptAt: 0,
});
