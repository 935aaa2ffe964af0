/*
 * Puts together the whole MapLibre style for one theme, with the tile and glyph addresses built on
 * the given origin. The theme picks one palette, which goes to every group of layers. Their order
 * is the painting order: ground, borders, streets, then names on top.
 */
import type { StyleSpecification } from 'maplibre-gl';
import palettes from './colours.json';
import { groundLayers } from './groundLayers';
import { nameLayers } from './nameLayers';
import { streetLayers } from './streetLayers';
import { byZoom, SOURCE } from './styleTools';

export type MapTheme = keyof typeof palettes;

/**
 * Closer in than this, MapLibre asks for no new tiles and enlarges those of zoom 15, so street
 * widths can still have stops at 18.
 */
const LAST_TILE_ZOOM = 15;

export function mapStyle(theme: MapTheme, origin: string): StyleSpecification {
  const colours = palettes[theme];
  return {
    version: 8,
    name: `Velmora ${theme}`,
    glyphs: `${origin}/map/glyphs/{fontstack}/{range}.pbf`,
    sources: {
      [SOURCE]: {
        type: 'vector',
        tiles: [`${origin}/map/tiles/{z}/{x}/{y}.pbf`],
        minzoom: 0,
        maxzoom: LAST_TILE_ZOOM,
        attribution: 'Natural Earth, GeoNames',
      },
    },
    layers: [
      ...groundLayers(colours),
      {
        id: 'borders',
        type: 'line',
        source: SOURCE,
        'source-layer': 'border',
        layout: { 'line-join': 'round' },
        paint: {
          'line-color': colours.border,
          'line-width': byZoom([
            [1, 0.5],
            [6, 1.4],
            [12, 2.4],
          ]),
          'line-dasharray': [4, 2],
        },
      },
      ...streetLayers(colours),
      ...nameLayers(colours),
    ],
  };
}
