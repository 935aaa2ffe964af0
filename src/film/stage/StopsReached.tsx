import { View } from 'react-native';

import { useColors } from '@/core/ui/useColors';
import { AtSeaMarker } from '@/maps/view/markers/AtSeaMarker';
import { DestinationMarkerWithHere } from '@/maps/view/markers/DestinationMarkerWithHere';
import { isAside, Stem } from '@/maps/view/markers/Stem';
import { spreadMarkers } from '@/maps/view/spreadMarkers';
import { Marker } from '@/maps/view/surface';

import type { FilmOnMap } from './filmOnMap';

/** Over the traveller stands only the number of the stop where they are. */
const LEVEL = { stem: 0, disc: 2, current: 9 };
/** A number lies at the feet of the traveller, who would hide it otherwise. */
const BELOW = 16;

interface Props {
  groups: FilmOnMap['groups'];
  /** The last stop that was reached. */
  stop: number;
  zoom: number;
}

/** The stops where the traveller has been. The first one is there from the beginning. */
export function StopsReached({ groups, stop, zoom }: Props) {
  const { isDarkMode } = useColors();
  const offsets = spreadMarkers(
    groups.map(({ at }) => at),
    zoom,
  );
  return groups.map(({ at, routeIndices, color, displayNumber, isAtSea }, i) => {
    if (routeIndices[0] > Math.max(0, stop)) return null;
    const [right, down] = offsets[i];
    const isFar = isAside([right, down]);
    return [
      isFar && (
        <Marker key={`stem-${i}`} at={at} level={LEVEL.stem}>
          <Stem right={right} down={down} color={color} />
        </Marker>
      ),
      <Marker
        key={i}
        at={at}
        offset={isFar ? [right, down] : [right, down + BELOW]}
        level={routeIndices.includes(stop) ? LEVEL.current : LEVEL.disc}
      >
        <View pointerEvents="none">
          {isAtSea ? (
            <AtSeaMarker />
          ) : (
            <DestinationMarkerWithHere
              displayNumber={displayNumber}
              color={color}
              isDark={isDarkMode}
              showHereIndicator={false}
            />
          )}
        </View>
      </Marker>,
    ];
  });
}
