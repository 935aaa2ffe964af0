import type { ComponentProps } from 'react';

import { lateView } from '@/core/ui/lateView';

import type { TripTrackingsSheet } from '../sheet/TripTrackingsSheet';

export const LateTripTrackingsSheet = lateView<ComponentProps<typeof TripTrackingsSheet>>(() =>
  import('../sheet/TripTrackingsSheet').then((file) => file.TripTrackingsSheet),
);
