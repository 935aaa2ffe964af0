import { useTexts } from '@/core/texts/useTexts';
import { filmDoorTexts } from '@/film/screen/filmDoorTexts';
import { MapButton } from '@/maps/view/layerParts';
import type { ShownMap } from '@/maps/view/mapLayer.types';
import type { DayItinerary } from '@/records/trip';

import { playFilm } from './pageFilm';
import type { TripPage } from './tripPage.types';

/** Among the buttons of a map: its way flies by. */
export function FilmButton({ map }: { map: ShownMap<TripPage & { day?: DayItinerary }> }) {
  const t = useTexts(filmDoorTexts);
  return (
    <MapButton
      icon="play"
      label={t('map.fly_through')}
      onPress={() => map.leave(() => playFilm(map.page))}
    />
  );
}
