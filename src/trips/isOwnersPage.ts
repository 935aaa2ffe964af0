import type { CardPage } from './cardPage.types';

/** Shows the traveller their own trip, and not what others see of it behind its link. */
export const isOwnersPage = ({
  isOwner,
  tripType,
}: Pick<CardPage, 'isOwner' | 'tripType'>): boolean => isOwner && tripType === 'user_trip';
