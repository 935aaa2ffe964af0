import { useTexts } from '@/core/texts/useTexts';
import { chosenState } from '@/core/ui/chosenState';
import { useColors } from '@/core/ui/useColors';

import type { SelectedMarker } from '../mapLayer.types';
import type { ToPoint } from '../mapPoints';
import type { MarkerGroup } from '../markerGroups';
import { AtSeaMarker } from '../markers/AtSeaMarker';
import { DestinationMarkerWithHere } from '../markers/DestinationMarkerWithHere';
import { MarkerButton } from '../markers/MarkerButton';
import { isAside, Stem } from '../markers/Stem';
import { TonightStayMarker } from '../markers/TonightStayMarker';
import { indexOfSelected, markerLabel, namesOf } from '../markerLabel';
import { atSeaTexts } from '@/trips/words/atSeaTexts';
import { placeStops } from '../placeStops';
import { Covered, Marker } from '../surface';
import { mapTexts } from '../mapTexts';

interface Props {
  groups: MarkerGroup[];
  toPoint: ToPoint;
  zoom: number;
  /** The markers carry days, not stops. */
  isTrip: boolean;
  hereIndices: Set<number>;
  selected?: SelectedMarker | null;
  onSelect: (marker: SelectedMarker) => void;
}

/** The stay has its name beside it, which must not lie over a number. */
const LEVEL = { stem: 0, stay: 1, stop: 2, selected: 3 };

function levelOf({ isTonight }: MarkerGroup, isSelected: boolean): number {
  if (isTonight) return LEVEL.stay;
  return isSelected ? LEVEL.selected : LEVEL.stop;
}

export function StopMarkers({
  groups,
  toPoint,
  zoom,
  isTrip,
  hereIndices,
  selected,
  onSelect,
}: Props) {
  const { isDarkMode } = useColors();
  const t = useTexts(mapTexts, atSeaTexts);
  const { points, offsets, stay, side, spots } = placeStops(groups, toPoint, zoom);
  const chosen = indexOfSelected(groups, selected);
  return (
    <>
      <Covered spots={spots} />
      {offsets.map(
        ([right, down], i) =>
          isAside([right, down]) && (
            <Marker key={`stem-${i}`} at={points[i]} level={LEVEL.stem}>
              <Stem right={right} down={down} color={groups[i].color} />
            </Marker>
          ),
      )}
      {groups.map((group, i) => (
        <Marker
          // The phone's map keeps the first size of a marker.
          key={i === stay ? `stay-${side}` : group.routeIndices[0]}
          at={points[i]}
          offset={offsets[i]}
          level={levelOf(group, i === chosen)}
        >
          <MarkerButton
            accessibilityLabel={markerLabel(t, group, isTrip)}
            {...chosenState(i === chosen)}
            onPress={() => onSelect({ indices: group.routeIndices, stops: group.points })}
          >
            {group.isTonight ? (
              <TonightStayMarker name={namesOf(group)} side={side} />
            ) : group.isAtSea ? (
              <AtSeaMarker
                ring={group.ring}
                name={t('at_sea.day_label', { number: group.displayNumber })}
              />
            ) : (
              <DestinationMarkerWithHere
                displayNumber={group.displayNumber}
                color={group.color}
                isDark={isDarkMode}
                showHereIndicator={hereIndices.has(i)}
                isSelected={i === chosen}
                ring={group.ring}
                iconKey={group.iconKey}
              />
            )}
          </MarkerButton>
        </Marker>
      ))}
    </>
  );
}
