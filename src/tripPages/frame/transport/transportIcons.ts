import type { IconName } from '@/core/ui/Icon';
import type { TravelMode } from '@/records/trip';

/** How people get around, in the order in which it is offered. */
export const TRANSPORT_ICONS: Record<TravelMode, IconName> = {
  walking: 'walk',
  bike: 'bike',
  bus: 'bus',
  train: 'train',
  car: 'car',
  plane: 'plane',
  boat: 'boat',
};
