import type { TripPage } from './tripPage.types';

/** Shows the traveller their own trip, and not what others see of it behind its link. */
export const isOwnersPage = ({
  isOwner,
  tripType,
}: Pick<TripPage, 'isOwner' | 'tripType'>): boolean => isOwner && tripType === 'user_trip';
