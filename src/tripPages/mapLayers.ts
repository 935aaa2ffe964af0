import { routeLayers } from '@/maps/view/layers/routeLayers';
import type { MapLayer, ShownMap } from '@/maps/view/mapLayer.types';

import { StopPeek } from './day/blocks/StopPeek';
import type { DayPage } from './day/day.types';
import { DayPeek } from './overview/blocks/DayPeek';
import type { Overview } from './overview/overview.types';

const isChosen = ({ selected }: ShownMap) => !!selected;

// What lies on the maps, from the ground up. A new layer is a new line here: when it shows, and its
// view. One with much code comes late: `View: lateView(() => import(…))`.

export const tripMapLayers: MapLayer<Overview>[] = [
  ...routeLayers,
  { key: 'peek', when: isChosen, View: DayPeek },
];

export const dayMapLayers: MapLayer<DayPage>[] = [
  ...routeLayers,
  { key: 'peek', when: isChosen, View: StopPeek },
];
