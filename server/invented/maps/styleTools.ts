import type { ExpressionSpecification, LayerSpecification } from 'maplibre-gl';
import type palettes from './colours.json';

export type Palette = (typeof palettes)['light'];
export type Layer = LayerSpecification;
export type Stops = [zoom: number, value: number][];

/** The name of our one source, which every layer draws from. */
export const SOURCE = 'velmora';

/** A measure that grows with the zoom. */
export const byZoom = (stops: Stops): ExpressionSpecification => [
  'interpolate',
  ['exponential', 1.4],
  ['zoom'],
  ...stops.flat(),
];
