/*
 * Builds the MapLibre style of the map for one colour theme. mapStyle picks the palette and stacks
 * the layers of ground, borders, streets and names; MapLibre draws them in that order, so whatever
 * comes later lies on top. Apart from the plain sea, the layers read one vector source by its
 * name, velmora, and differ in source layer, filter and range of zooms. Colours come from the
 * palette alone, and most widths that change with the zoom go through byZoom.
 */
import type { LayerSpecification, StyleSpecification } from 'maplibre-gl';
import palettes from './data/colours.json';

export type MapTheme = keyof typeof palettes;
type Palette = (typeof palettes)['light'];

const REGULAR = ['noto-sans-regular'];
const STRONG = ['noto-sans-semibold'];
/**
 * MapLibre enlarges the tiles of this zoom for closer views, so the stops at 16 and 18 still take
 * effect.
 */
const LAST_TILE_ZOOM = 15;
/** Pixels that a metre at the equator takes at zoom 0. */
const METER = 512 / 40_075_017;

type Layer = LayerSpecification;
type Stops = [zoom: number, value: number][];

/**
 * Values rise faster towards the upper stop, and outside the stops the nearest value holds. With
 * base 1.4, a width of 6 at zoom 14 and 13 at zoom 16 is 6 + 7 × 0.4 / 0.96 at zoom 15, about 8.9,
 * where a linear rise would give 9.5.
 */
const byZoom = (stops: Stops, base = 1.4): any => [
  'interpolate',
  ['exponential', base],
  ['zoom'],
  ...stops.flat(),
];

function ground(colours: Palette): Layer[] {
  const from = { source: 'velmora', type: 'fill' as const };
  // The shallows are a line along the edge of the land, and the land drawn after them covers its
  // inner half, so only the side on the sea shows. Built areas fade out by zoom 13, where their
  // layer ends, and blocks fade in from 14, so neither changes at a jump. River widths are metres
  // at the equator: base 2 follows the scale, which doubles with each zoom. A river of 100 metres
  // would take 0.16 pixels at zoom 7, is raised to 0.7, and takes about 21 at zoom 14.
  return [
    { id: 'sea', type: 'background', paint: { 'background-color': colours.sea } },
    {
      id: 'shallows',
      type: 'line',
      source: 'velmora',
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
      id: 'blocks',
      'source-layer': 'block',
      minzoom: 14,
      paint: {
        'fill-color': colours.block,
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
      source: 'velmora',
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

/**
 * Stops of zoom and width in pixels. The order of the keys is also the order of drawing, so
 * primary streets lie over the minor ones that cross them.
 */
const WIDTHS: Record<string, Stops> = {
  road: [
    [7, 0.6],
    [9, 1.2],
    [12, 2.6],
    [14, 6],
    [16, 13],
    [18, 28],
  ],
  minor: [
    [13, 0.8],
    [14, 2],
    [16, 6],
    [18, 16],
  ],
  tertiary: [
    [12, 0.8],
    [14, 3],
    [16, 8],
    [18, 20],
  ],
  secondary: [
    [11, 0.9],
    [14, 4.5],
    [16, 10],
    [18, 24],
  ],
  primary: [
    [9, 0.8],
    [12, 2.4],
    [14, 6],
    [16, 13],
    [18, 28],
  ],
};

/**
 * Needs a key for each one in WIDTHS: the Record type lets a missing key pass, and that casing
 * would then have no lowest zoom.
 */
const CASING_ZOOMS: Record<string, number> = {
  road: 7,
  primary: 9,
  secondary: 11,
  tertiary: 12,
  minor: 14,
};

function streets(colours: Palette): Layer[] {
  const from = { source: 'velmora', 'source-layer': 'street', type: 'line' as const };
  const layout = { 'line-cap': 'round', 'line-join': 'round' } as const;
  const ranks = Object.keys(WIDTHS);
  // Service streets have no widths of their own and are drawn as minor ones.
  const isRank = (rank: string): any =>
    rank === 'minor'
      ? ['in', ['get', 'rank'], ['literal', ['minor', 'service']]]
      : ['==', ['get', 'rank'], rank];
  const isAvenue = (rank: string) => ['road', 'primary', 'secondary'].includes(rank);
  // A casing is a wider line beneath the surface, by 0.8 pixels on either side from zoom 10 on: a
  // primary street at zoom 12 gets 2.4 + 1.6 = 4.
  const casings = ranks.map((rank): Layer => ({
    ...from,
    id: `${rank}-casing`,
    filter: isRank(rank),
    minzoom: CASING_ZOOMS[rank],
    layout,
    paint: {
      'line-color': isAvenue(rank) ? colours.avenueCasing : colours.casing,
      'line-width': byZoom(
        WIDTHS[rank].map(([zoom, width]) => [zoom, width + (zoom < 10 ? 0.7 : 1.6)]),
      ),
    },
  }));
  const surfaces = ranks.map((rank): Layer => ({
    ...from,
    id: rank,
    filter: isRank(rank),
    layout,
    paint: {
      'line-color': isAvenue(rank) ? colours.avenue : colours.street,
      'line-width': byZoom(WIDTHS[rank]),
    },
  }));
  // The id is also the rank to filter by. Dashes count in line widths: at zoom 18, where the line
  // is 3 pixels wide, [2, 1.5] draws 6 pixels and leaves out 4.5.
  const dashed = (id: string, color: string, dashes: number[]): Layer => ({
    ...from,
    id,
    filter: ['==', ['get', 'rank'], id],
    paint: {
      'line-color': color,
      'line-width': byZoom([
        [13, 0.8],
        [18, 3],
      ]),
      'line-dasharray': dashes,
    },
  });
  // All casings come before all surfaces; otherwise the casing of one street would cut across the
  // surface of another at a crossing.
  return [
    dashed('path', colours.path, [2, 1.5]),
    dashed('ferry', colours.water, [4, 3]),
    ...casings,
    ...surfaces,
  ];
}

function names(colours: Palette): Layer[] {
  const from = { source: 'velmora', type: 'symbol' as const };
  const halo = { 'text-halo-color': colours.halo, 'text-halo-width': 1.4 };
  // size(11) gives 15 for places of size 1, 12 for size 2 and 10 for the rest. The match sits
  // inside the stops because MapLibre takes the zoom only in an outermost interpolate or step.
  const size = (step: number) => ['match', ['get', 'size'], 1, step + 4, 2, step + 1, step - 1];
  // MapLibre places labels from the last layer to the first, so where they collide, countries and
  // towns win over streets; within a layer the lowest sort key goes first. Circles take no part in
  // this, so a sight keeps its dot when its name finds no room.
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
      source: 'velmora',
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
        'text-size': [
          'interpolate',
          ['linear'],
          ['zoom'],
          2,
          size(11),
          7,
          size(13),
          12,
          size(17),
        ] as any,
        'text-max-width': 8,
        'text-padding': 4,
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

export function mapStyle(theme: MapTheme, origin: string): StyleSpecification {
  const colours = palettes[theme];
  // MapLibre fills in the braces of the tile and glyph paths itself; only the origin is set here.
  return {
    version: 8,
    name: `Velmora ${theme}`,
    glyphs: `${origin}/map/glyphs/{fontstack}/{range}.pbf`,
    sources: {
      velmora: {
        type: 'vector',
        tiles: [`${origin}/map/tiles/{z}/{x}/{y}.pbf`],
        minzoom: 0,
        maxzoom: LAST_TILE_ZOOM,
        attribution: 'Natural Earth, GeoNames',
      },
    },
    layers: [
      ...ground(colours),
      {
        id: 'borders',
        type: 'line',
        source: 'velmora',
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
      ...streets(colours),
      ...names(colours),
    ],
  };
}
