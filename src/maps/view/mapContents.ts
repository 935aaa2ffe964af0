import { lateView } from '@/core/ui/lateView';

import { DestinationMapLibreContent } from './DestinationMapLibreContent';
import type { MapContentProps } from './mapContent.types';

/** A map by what draws it. */
export const mapContents = {
  maplibre: DestinationMapLibreContent,
  google: lateView<MapContentProps>(() =>
    import('./DestinationGoogleMapContent').then((file) => file.DestinationGoogleMapContent),
  ),
};
