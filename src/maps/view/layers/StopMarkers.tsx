import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { chosenState } from '@/core/ui/chosenState';
import { useColors } from '@/core/ui/useColors';
import type { Point } from '@/platform/map.types';

import type { SelectedMarker } from '../mapCard.types';
import type { MarkerGroup } from '../markerGroups';
import { DestinationMarkerWithHere } from '../markers/DestinationMarkerWithHere';
import { MarkerButton } from '../markers/MarkerButton';
import { TonightStayMarker } from '../markers/TonightStayMarker';
import { indexOfSelected, markerLabel, namesOf } from '../markerLabel';
import { NAME_AWAY, sideForName, spreadMarkers } from '../spreadMarkers';
import { Covered, Marker } from '../surface';
import { mapTexts } from '../mapTexts';

interface Props {
  groups: MarkerGroup[];
  points: Point[];
  zoom: number;
  /** The markers carry days, not stops. */
  isTrip: boolean;
  hereIndices: Set<number>;
  selected?: SelectedMarker | null;
  onSelect: (marker: SelectedMarker) => void;
}

/** The stay has its name beside it, which must not lie over a number. */
const LEVEL = { stem: 0, stay: 1, stop: 2, selected: 3 };

/** Spots along the name of the stay, as wide as markers. */
const NAME = [-48, -16, 16, 48];

function levelOf({ isTonight }: MarkerGroup, isSelected: boolean): number {
  if (isTonight) return LEVEL.stay;
  return isSelected ? LEVEL.selected : LEVEL.stop;
}

export function StopMarkers({
  groups,
  points,
  zoom,
  isTrip,
  hereIndices,
  selected,
  onSelect,
}: Props) {
  const { isDarkMode } = useColors();
  const t = useTexts(mapTexts);
  const offsets = spreadMarkers(points, zoom);
  const chosen = indexOfSelected(groups, selected);
  const stay = groups.findIndex(({ isTonight }) => isTonight);
  const side = stay < 0 ? null : sideForName(points, offsets, zoom, stay);

  const spots = points.map((at, i) => ({ at, offset: offsets[i] }));
  const ofName = side
    ? NAME.map((right): (typeof offsets)[number] => [
        offsets[stay][0] + right,
        offsets[stay][1] + (side === 'above' ? -NAME_AWAY : NAME_AWAY),
      ])
    : [];
  return (
    <>
      <Covered spots={[...spots, ...ofName.map((offset) => ({ at: points[stay], offset }))]} />
      {offsets.map(
        ([right, down], i) =>
          Math.hypot(right, down) > 8 && (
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
            ) : (
              <DestinationMarkerWithHere
                displayNumber={group.displayNumber}
                color={group.color}
                isDark={isDarkMode}
                showHereIndicator={hereIndices.has(i)}
                isSelected={i === chosen}
              />
            )}
          </MarkerButton>
        </Marker>
      ))}
    </>
  );
}

/** From the place itself to its marker, which had to step aside. */
const Stem = ({ right, down, color }: { right: number; down: number; color: string }) => (
  <View style={styles.place}>
    <View
      style={[
        styles.stem,
        {
          backgroundColor: color,
          width: Math.hypot(right, down),
          transform: [
            { translateX: right / 2 },
            { translateY: down / 2 },
            { rotate: `${Math.atan2(down, right)}rad` },
          ],
        },
      ]}
    />
    <View style={[styles.dot, { backgroundColor: color }]} />
  </View>
);

const styles = StyleSheet.create({
  place: { width: 8, height: 8, alignItems: 'center', justifyContent: 'center' },
  dot: { width: 8, height: 8, borderRadius: 4, borderWidth: 1.5, borderColor: '#FFFFFF' },
  stem: { position: 'absolute', height: 2 },
});
