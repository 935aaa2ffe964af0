/*
 * Describes the names on the map as style layers, from streets and rivers up to towns and
 * countries, together with the dots of sights. Zoom limits hand over from one kind to the next:
 * countries end at 7, towns at 14, quarters show from 12 to 16 and sights start at 14. Where names
 * collide, the renderer places the later layers first, so the order of the list also decides which
 * names win.
 */
import type {
  ExpressionSpecification,
  VariableAnchorOffsetCollectionSpecification,
} from 'maplibre-gl';
import { byZoom, SOURCE, type Layer, type Palette } from './styleTools';

/**
 * These names travel in the glyph requests and have to match the names of the letter files, or the
 * server answers with its regular font.
 */
const REGULAR = ['noto-sans-regular'];
const STRONG = ['noto-sans-semibold'];

/**
 * Pairs of an anchor and an offset in ems, tried in this order until one fits. The anchor is the
 * side of the text that faces the point, so 'bottom' with -1.4 sets the name above it.
 */
const BESIDE: VariableAnchorOffsetCollectionSpecification = [
  'center',
  [0, 0],
  'bottom',
  [0, -1.4],
  'top',
  [0, 1.4],
  'left',
  [1.4, 0],
  'right',
  [-1.4, 0],
];

export function nameLayers(colours: Palette): Layer[] {
  const from = { source: SOURCE, type: 'symbol' as const };
  // An outline in the halo colour keeps names readable where they cross streets and edges.
  const halo = { 'text-halo-color': colours.halo, 'text-halo-width': 1.4 };
  // Text size by a town's class, where 1 gets the largest letters. A step of 11 gives 15 for class
  // 1, 12 for class 2 and 10 for the rest.
  const size = (step: number): ExpressionSpecification => [
    'match',
    ['get', 'size'],
    1,
    step + 4,
    2,
    step + 1,
    step - 1,
  ];
  // Dots and names of sights are two layers with the same filter and lowest zoom, which have to
  // change together or dots lose their names. Quarters take the opposite filter on the same source
  // layer. For towns and countries a lower `order` is placed first and so wins the space. A
  // country of rank 1 grows from 11 at zoom 1 to 19 at zoom 6.
  return [
    {
      ...from,
      id: 'street-names',
      'source-layer': 'street',
      minzoom: 14,
      filter: ['has', 'name'],
      layout: {
        'symbol-placement': 'line',
        'symbol-spacing': 380,
        'text-field': ['get', 'name'],
        'text-font': REGULAR,
        'text-size': byZoom([
          [14, 10],
          [18, 14],
        ]),
      },
      paint: { 'text-color': colours.faint, ...halo },
    },
    {
      ...from,
      id: 'river-names',
      'source-layer': 'water',
      minzoom: 10,
      layout: {
        'symbol-placement': 'line',
        'symbol-spacing': 500,
        'text-field': ['get', 'name'],
        'text-font': REGULAR,
        'text-letter-spacing': 0.12,
        'text-size': 12,
      },
      paint: {
        'text-color': colours.water,
        'text-halo-color': colours.river,
        'text-halo-width': 1,
      },
    },
    {
      source: SOURCE,
      type: 'circle',
      id: 'sight-dots',
      'source-layer': 'spot',
      minzoom: 14,
      filter: ['!=', ['get', 'kind'], 'area'],
      paint: {
        'circle-radius': 3,
        'circle-color': colours.sight,
        'circle-stroke-color': colours.halo,
        'circle-stroke-width': 1.5,
      },
    },
    {
      ...from,
      id: 'sights',
      'source-layer': 'spot',
      minzoom: 14,
      filter: ['!=', ['get', 'kind'], 'area'],
      layout: {
        'text-anchor': 'top',
        'text-offset': [0, 0.5],
        'text-field': ['get', 'name'],
        'text-font': REGULAR,
        'text-size': 11,
        'text-max-width': 8,
      },
      paint: { 'text-color': colours.sight, ...halo },
    },
    {
      ...from,
      id: 'quarters',
      'source-layer': 'spot',
      minzoom: 12,
      maxzoom: 16,
      filter: ['==', ['get', 'kind'], 'area'],
      layout: {
        'text-field': ['upcase', ['get', 'name']],
        'text-font': STRONG,
        'text-size': byZoom([
          [12, 10],
          [15, 13],
        ]),
        'text-letter-spacing': 0.1,
        'text-max-width': 9,
      },
      paint: { 'text-color': colours.faint, ...halo },
    },
    {
      ...from,
      id: 'towns',
      'source-layer': 'place',
      maxzoom: 14,
      layout: {
        'symbol-sort-key': ['get', 'order'],
        'text-field': ['get', 'name'],
        'text-font': ['case', ['get', 'capital'], ['literal', STRONG], ['literal', REGULAR]],
        'text-size': ['interpolate', ['linear'], ['zoom'], 2, size(11), 7, size(13), 12, size(17)],
        'text-max-width': 8,
        'text-padding': 4,
        // A city steps aside for a marker that stands on it; small places give way.
        'text-variable-anchor-offset': [
          'match',
          ['get', 'size'],
          3,
          ['literal', ['center', [0, 0]]],
          ['literal', BESIDE],
        ],
      },
      paint: { 'text-color': colours.town, ...halo },
    },
    {
      ...from,
      id: 'countries',
      'source-layer': 'country',
      maxzoom: 7,
      layout: {
        'symbol-sort-key': ['get', 'order'],
        'text-field': ['upcase', ['get', 'name']],
        'text-font': STRONG,
        'text-letter-spacing': 0.14,
        'text-max-width': 7,
        'text-size': [
          'interpolate',
          ['linear'],
          ['zoom'],
          1,
          ['match', ['get', 'rank'], 1, 11, 2, 9, 8],
          6,
          ['match', ['get', 'rank'], 1, 19, 2, 16, 13],
        ],
      },
      paint: { 'text-color': colours.country, ...halo },
    },
  ];
}
