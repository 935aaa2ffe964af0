import type { ToPoint } from '@/maps/view/mapPoints';
import type { Box } from '@/platform/map/map.types';
import type { MapBounds } from '@/records/styledMap';

/** A painted map that lies under a film. */
export interface Painting {
  /** Of its style, for people who listen. */
  name: string;
  /** Of its picture, where a map can read it. */
  address: string;
  bounds: MapBounds;
  /** Around the picture. */
  edge: string;
}

/** What the picture covers, on the side of the date line where the film plays. */
export function boxOf({ bounds }: Painting, toPoint: ToPoint): Box {
  const { ne_lat: north, sw_lat: south, ne_lng: east, sw_lng: west } = bounds;
  const width = east > west ? east - west : east - west + 360;
  const [middle] = toPoint({ latitude: north, longitude: west + width / 2 });
  return [middle - width / 2, south, middle + width / 2, north];
}

/** As much of a stage stays free beside a way. */
const SIDE = 0.08;

/** What a film on a painting shows: also the names that are painted beside its outermost stops. */
export function boundsOnPainting([west, south, east, north]: Box, [left, , right]: Box): Box {
  const free = (right - left) * SIDE;
  return [Math.min(west, left + free), south, Math.max(east, right - free), north];
}

/** A map that consists of the painting alone. */
export function paintedStyle({ address, edge }: Painting, [west, south, east, north]: Box): object {
  const coordinates = [
    [west, north],
    [east, north],
    [east, south],
    [west, south],
  ];
  return {
    version: 8,
    sources: { painting: { type: 'image', url: address, coordinates } },
    layers: [
      { id: 'edge', type: 'background', paint: { 'background-color': edge } },
      {
        id: 'painting',
        type: 'raster',
        source: 'painting',
        paint: { 'raster-fade-duration': 0 },
      },
    ],
  };
}
