import type { IconName } from '@/core/ui/Icon';
import type { PriceTracking } from '@/records/priceTracking';

export const KIND_ICONS: Record<PriceTracking['kind'], IconName> = {
  flight: 'plane',
  hotel: 'hotel',
  cruise: 'boat',
};
