import type { ReactNode } from 'react';

import { lateView } from '@/core/ui/lateView';

import type { DrawnMapProps, MapCardProps } from './mapCard.types';
import { MapSkeleton } from './MapSkeleton';
import type { RouteOnMap } from './useRouteOnMap';

/** The map, whose code loads when the first one is shown. Its layers are made for the page given. */
export const LateMap = lateView<RouteOnMap & MapCardProps>(
  () => import('./DestinationMap').then((file) => file.DestinationMap),
  MapSkeleton,
) as <Page>(props: RouteOnMap & MapCardProps<Page>) => ReactNode;

/** The same for a route that its own view draws, such as that of a trip being changed. */
export const LateMapCard = lateView<DrawnMapProps>(
  () => import('./MapCard').then((file) => file.MapCard),
  MapSkeleton,
) as <Page>(props: DrawnMapProps<Page>) => ReactNode;
