import type { User } from '@/records/user';

import { paymentSheet } from './paymentSheet';

/** Whether flights and rooms can be paid for in the app: only by those who try that out. */
export const canBook = (user: User | null): boolean =>
  !!paymentSheet && !!user?.is_admin && !user.anonymous;
