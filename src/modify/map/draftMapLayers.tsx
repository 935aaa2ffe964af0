/*
 * Reuses the layers of a route, but wraps the view of the stops so that a press selects the marker
 * and then hands it to the page through `map.leave`.
 */
import { routeLayers } from '@/maps/view/layers/routeLayers';
import type { MapLayer, SelectedMarker, ShownMap } from '@/maps/view/mapLayer.types';

interface DraftMapPage {
  /** Goes on to what a marker stands for. */
  onMarkerPress?: (marker: SelectedMarker) => void;
}

/**
 * Taken by position, so this depends on the order within `routeLayers`.
 */
const [lines, stops, traveller] = routeLayers;

function Stops({ map }: { map: ShownMap<DraftMapPage> }) {
  const { onMarkerPress } = map.page;
  // A null marker only clears the selection and leads nowhere.
  function select(marker: SelectedMarker | null) {
    map.onSelect(marker);
    if (marker && onMarkerPress) map.leave(() => onMarkerPress(marker));
  }
  return <stops.View map={{ ...map, onSelect: select }} />;
}

export const draftMapLayers: MapLayer<DraftMapPage>[] = [
  lines,
  { ...stops, View: Stops },
  traveller,
];
