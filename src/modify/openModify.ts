import { pushOnce } from '@/core/ui/pushOnce';

/** Opens the screen on which one of the traveller's own trips is changed. */
export const openModify = (tripId: number): boolean => pushOnce(`/user-trip/${tripId}/preview`);
