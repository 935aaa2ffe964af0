/*
 * Puts a group of map markers into words, and finds the group that holds the current selection.
 * Neither keeps any state.
 */
import type { SelectedMarker } from './mapLayer.types';
import type { MarkerGroup } from './markerGroups';
import type { mapTexts } from './mapTexts';

export const namesOf = ({ points }: MarkerGroup): string =>
  [...new Set(points.flatMap(({ name }) => name || []))].join(', ');

/** "Day 2: Sintra" on the map of a trip, "Stop 2: Pena Palace" on that of a day. */
export function markerLabel(t: typeof mapTexts.t, group: MarkerGroup, isTrip: boolean): string {
  const name = namesOf(group);
  if (group.isTonight) return t('stay.marker_label', { name });
  const number = group.displayNumber;
  if (group.isAtSea) return t('at_sea.marker_a11y', { number });
  return t(isTrip ? 'map.day_marker' : 'map.stop_marker', { number, name });
}

/**
 * The first group that shares a route index with the selection wins. It is -1 when nothing is
 * selected or no group matches.
 */
export const indexOfSelected = (groups: MarkerGroup[], selected?: SelectedMarker | null): number =>
  selected
    ? groups.findIndex((group) =>
        group.routeIndices.some((index) => selected.indices.includes(index)),
      )
    : -1;
