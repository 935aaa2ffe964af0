import { useTexts } from '@/core/texts/useTexts';

import { AtFoot, MapButton, OnGround } from '../layerParts';
import type { MapLayer, ShownMap } from '../mapLayer.types';
import { mapTexts } from '../mapTexts';
import { indexOfSelected, markerLabel } from '../markerLabel';
import { SelectedName } from '../SelectedName';
import { useMarkerCollision } from '../useMarkerCollision';
import { RouteLines } from './RouteLines';
import { StopMarkers } from './StopMarkers';
import { TravellerMarker } from './TravellerMarker';

type Props = { map: ShownMap };

const Lines = ({ map: { stops, segments, toPoint } }: Props) => (
  <OnGround>
    <RouteLines stops={stops} segments={segments} toPoint={toPoint} />
  </OnGround>
);

function useTraveller({ traveller, groups }: ShownMap) {
  const place = traveller?.isCurrentLocationVisible ? traveller.currentLocation : null;
  const coordinates = groups.map(({ coordinate }) => coordinate);
  return { place, ...useMarkerCollision(place, coordinates) };
}

function Stops({ map }: Props) {
  const { groups, toPoint, zoom, isTrip, selected, onSelect } = map;
  const t = useTexts(mapTexts);
  const { overlappingIndices } = useTraveller(map);
  const chosen = groups[indexOfSelected(groups, selected)];
  return (
    <>
      <OnGround>
        <StopMarkers
          groups={groups}
          toPoint={toPoint}
          zoom={zoom}
          isTrip={isTrip}
          hereIndices={overlappingIndices}
          selected={selected}
          onSelect={onSelect}
        />
      </OnGround>
      {chosen && (
        <AtFoot>
          <SelectedName label={markerLabel(t, chosen, isTrip)} color={chosen.color} lines={2} />
        </AtFoot>
      )}
    </>
  );
}

function Traveller({ map }: Props) {
  const { traveller, toPoint, camera } = map;
  const t = useTexts(mapTexts);
  const { place, showStandaloneMarker } = useTraveller(map);
  if (!place || !traveller) return null;
  return (
    <>
      {showStandaloneMarker && (
        <OnGround>
          <TravellerMarker at={toPoint(place)} heading={traveller.currentHeading} />
        </OnGround>
      )}
      {camera && (
        <MapButton
          isInCorner
          icon="locate"
          label={t('map.show_my_location')}
          busy={traveller.isGettingLocation}
          onPress={() => void traveller.handleCurrentLocation(camera)}
        />
      )}
    </>
  );
}

/** The way, its stops and who travels it. */
export const routeLayers = [
  { key: 'lines', when: ({ stops }) => stops.length > 1, View: Lines },
  { key: 'stops', when: () => true, View: Stops },
  { key: 'traveller', when: ({ traveller }) => !!traveller, View: Traveller },
] satisfies MapLayer[];
