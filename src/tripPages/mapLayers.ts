import { lateView } from '@/core/ui/lateView';
import { offRoadLayer } from '@/maps/view/layers/OffRoadLegs';
import { routeLayers } from '@/maps/view/layers/routeLayers';
import type { MapLayer, ShownMap } from '@/maps/view/mapLayer.types';
import { dayKindOf } from '@/trips/facts/tripKind';

import type { DayPage } from './day/day.types';
import { FilmButton } from './frame/FilmButton';
import { hasFilm, isWatched } from './frame/pageFilm';
import type { TripPage } from './frame/tripPage.types';
import type { Overview } from './overview/overview.types';

const DayPins = lateView<{ map: ShownMap<DayPage> }>(() =>
  import('@/pins/views/DayPins').then((file) => file.DayPins),
);
const StopsHere = lateView<{ map: ShownMap<DayPage> }>(() =>
  import('./day/blocks/StopsHere').then((file) => file.StopsHere),
);
const DaysHere = lateView<{ map: ShownMap<Overview> }>(() =>
  import('./overview/marker/DaysHere').then((file) => file.DaysHere),
);
const SignsOnMap = lateView<{ map: ShownMap<Overview> }>(() =>
  import('./watched/SignsOnMap').then((file) => file.SignsOnMap),
);
const always = () => true;
const filmLayer = {
  key: 'film',
  when: ({ page }: ShownMap<TripPage>) => hasFilm(page),
  View: FilmButton,
};

// What lies on the maps, from the ground up. A new layer is a new line here: when it shows, and its
// view. One with much code comes late: `View: lateView(() => import(…))`.

export const tripMapLayers: MapLayer<Overview>[] = [
  offRoadLayer,
  ...routeLayers,
  filmLayer,
  // Days of a trip that one watches over have no pages.
  { key: 'daysHere', when: ({ page }) => !isWatched(page), View: DaysHere },
];

export const watchedMapLayers: MapLayer<Overview>[] = [
  { key: 'signs', when: always, View: SignsOnMap },
  filmLayer,
];

export const dayMapLayers: MapLayer<DayPage>[] = [
  offRoadLayer,
  ...routeLayers,
  {
    key: 'pins',
    when: ({ page }) => dayKindOf(page.tripType, page.trip) !== 'trip',
    View: DayPins,
  },
  filmLayer,
  { key: 'stopsHere', when: always, View: StopsHere },
];
