import type { ReactNode } from 'react';

import { lateView } from '@/core/ui/lateView';

import type { MapCardProps } from './mapCard.types';
import { MapSkeleton } from './MapSkeleton';
import type { RouteOnMap } from './useRouteOnMap';

/** The map, whose code loads when the first one is shown. Its layers are made for the page given. */
export const LateMap = lateView<RouteOnMap & MapCardProps>(
  () => import('./DestinationMap').then((file) => file.DestinationMap),
  MapSkeleton,
) as <Page>(props: RouteOnMap & MapCardProps<Page>) => ReactNode;
