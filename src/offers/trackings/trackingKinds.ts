import type { IconName } from '@/core/ui/Icon';
import type { PriceTracking } from '@/records/priceTracking';

/** In the order in which they are listed. */
export const TRACKING_KINDS = ['flight', 'hotel', 'cruise'] as const;

/** Cruises are tracked from their results, for which no trip is known. */
export const TRIP_TRACKING_KINDS = ['flight', 'hotel'] as const;

export const KIND_ICONS: Record<PriceTracking['kind'], IconName> = {
  flight: 'plane',
  hotel: 'hotel',
  cruise: 'boat',
};
