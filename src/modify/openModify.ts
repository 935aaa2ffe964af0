import { pushOnce } from '@/core/ui/pushOnce';

/** Opens the screen on which one of the traveller's own trips is changed, at the day of this number. */
export const openModify = (tripId: number, day?: number | null): boolean =>
  pushOnce(`/user-trip/${tripId}/preview${day ? `?day=${day}` : ''}`);
