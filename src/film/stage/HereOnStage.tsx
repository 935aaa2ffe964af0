import { OnGround } from '@/maps/view/layerParts';
import { TravellerMarker } from '@/maps/view/layers/TravellerMarker';
import { useCurrentLocation } from '@/maps/view/useCurrentLocation';

import type { FilmOnMap } from './filmOnMap';

/** Where the phone is, when that is near the way of the film. */
export function HereOnStage({ drawn: { groups, toPoint } }: { drawn: FilmOnMap }) {
  const { currentLocation, currentHeading, isCurrentLocationVisible } = useCurrentLocation(
    groups.map(({ coordinate }) => coordinate),
  );
  if (!currentLocation || !isCurrentLocationVisible) return null;
  return (
    <OnGround>
      <TravellerMarker at={toPoint(currentLocation)} heading={currentHeading} />
    </OnGround>
  );
}
