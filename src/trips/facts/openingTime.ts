import type { TripStop } from '@/records/trip';

/** When the stop first opens on its day, as "09:30". */
export const openingTimeOf = ({ first_opening_time: time }: TripStop): string | null =>
  time && /^([01]\d|2[0-3]):[0-5]\d$/.test(time) ? time : null;
