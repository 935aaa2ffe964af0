import type { CoveredSpot, LineProps, Point } from './map.types';

// What the phone's map and the browser's draw alike.

export const linesFeature = (lines: Point[][]): GeoJSON.Feature => ({
  type: 'Feature',
  properties: {},
  geometry: { type: 'MultiLineString', coordinates: lines },
});

export const lineLayer = ({ id, color, width, dash, opacity = 1 }: Omit<LineProps, 'lines'>) => ({
  id: `${id}-line`,
  type: 'line' as const,
  layout: { 'line-cap': 'round' as const, 'line-join': 'round' as const },
  paint: {
    'line-color': color,
    'line-width': width,
    'line-opacity': opacity,
    ...(dash && { 'line-dasharray': dash }),
  },
});

const MARKER_RADIUS = 17;
/** What the map draws of them: a picture of nothing, which takes the room of a marker. */
export const ROOM = 'room-of-a-marker';

/** The map's own names keep clear of these spots. */
export const roomFeatures = (spots: CoveredSpot[]): GeoJSON.FeatureCollection => ({
  type: 'FeatureCollection',
  features: spots.map(({ at, offset }) => ({
    type: 'Feature',
    properties: { offset },
    geometry: { type: 'Point', coordinates: at },
  })),
});

export const ROOM_LAYER = {
  id: ROOM,
  type: 'symbol' as const,
  layout: {
    'icon-image': ROOM,
    'icon-offset': ['get', 'offset'] as ['get', string],
    'icon-padding': MARKER_RADIUS,
    'icon-allow-overlap': true,
  },
};
