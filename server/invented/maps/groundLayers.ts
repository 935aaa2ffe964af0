/*
 * Describes the ground of the map as style layers, coloured from the palette passed in. Their
 * order is the drawing order: the sea lies at the bottom, and the land covers the inner half of
 * the blurred shallows line, so that only the strip off the coast shows. Built-up areas fade out
 * by zoom 13, and single houses fade in from 14 to 15.
 */
import { byZoom, SOURCE, type Layer, type Palette } from './styleTools';

/** Pixels that a metre at the equator takes at zoom 0. */
const METER = 512 / 40_075_017;

/**
 * River widths come in metres and double with each zoom, as the ground does. At zoom 7 a river 200
 * metres wide would take about 0.33 pixels, so the floor of 0.7 keeps it visible.
 */
export function groundLayers(colours: Palette): Layer[] {
  const from = { source: SOURCE, type: 'fill' as const };
  return [
    { id: 'sea', type: 'background', paint: { 'background-color': colours.sea } },
    {
      id: 'shallows',
      type: 'line',
      source: SOURCE,
      'source-layer': 'land',
      maxzoom: 9,
      paint: {
        'line-color': colours.shallow,
        'line-width': byZoom([
          [0, 3],
          [8, 16],
        ]),
        'line-blur': 3,
      },
    },
    { ...from, id: 'land', 'source-layer': 'land', paint: { 'fill-color': colours.land } },
    {
      ...from,
      id: 'built',
      'source-layer': 'built',
      maxzoom: 13,
      paint: {
        'fill-color': colours.block,
        'fill-opacity': byZoom([
          [7, 0.5],
          [9, 1],
          [11, 0.7],
          [13, 0],
        ]),
      },
    },
    {
      ...from,
      id: 'houses',
      'source-layer': 'block',
      minzoom: 14,
      paint: {
        'fill-color': colours.house,
        'fill-outline-color': colours.houseEdge,
        'fill-opacity': byZoom([
          [14, 0],
          [15, 1],
        ]),
      },
    },
    { ...from, id: 'parks', 'source-layer': 'park', paint: { 'fill-color': colours.park } },
    {
      id: 'rivers',
      type: 'line',
      source: SOURCE,
      'source-layer': 'water',
      filter: ['==', ['geometry-type'], 'LineString'],
      layout: { 'line-cap': 'round', 'line-join': 'round' },
      paint: {
        'line-color': colours.river,
        'line-width': [
          'interpolate',
          ['exponential', 2],
          ['zoom'],
          7,
          ['max', 0.7, ['*', ['get', 'width'], METER * 2 ** 7]],
          22,
          ['*', ['get', 'width'], METER * 2 ** 22],
        ],
      },
    },
    {
      ...from,
      id: 'lakes',
      'source-layer': 'water',
      filter: ['==', ['geometry-type'], 'Polygon'],
      paint: { 'fill-color': colours.river },
    },
  ];
}
