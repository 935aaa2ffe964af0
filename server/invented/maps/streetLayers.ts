/*
 * Turns the palette into the line layers for streets, paths and ferries. Each rank in WIDTHS
 * yields a wide casing and a narrower surface from the same stops. MapLibre paints layers in list
 * order, so the casings all come before the surfaces, which lets crossing streets run into each
 * other, and the key order of WIDTHS decides which rank lies on top.
 */
import type { ExpressionSpecification } from 'maplibre-gl';
import { byZoom, SOURCE, type Layer, type Palette, type Stops } from './styleTools';

const WIDTHS: Record<string, Stops> = {
  road: [
    [7, 0.9],
    [9, 1.5],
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
 * Needs an entry for each key of WIDTHS. Minor streets start at 13 in their widths but get a
 * casing only from 14.
 */
const CASING_ZOOMS: Record<string, number> = {
  road: 7,
  primary: 9,
  secondary: 11,
  tertiary: 12,
  minor: 14,
};

export function streetLayers(colours: Palette): Layer[] {
  const from = { source: SOURCE, 'source-layer': 'street', type: 'line' as const };
  const layout = { 'line-cap': 'round', 'line-join': 'round' } as const;
  const ranks = Object.keys(WIDTHS);
  // Service streets have no widths of their own and are drawn as minor ones.
  const isRank = (rank: string): ExpressionSpecification =>
    rank === 'minor'
      ? ['in', ['get', 'rank'], ['literal', ['minor', 'service']]]
      : ['==', ['get', 'rank'], rank];
  const isAvenue = (rank: string) => ['road', 'primary', 'secondary'].includes(rank);
  // The extra width shows half on either side: primary gets 0.8 + 0.7 = 1.5 at zoom 9 and 2.4 +
  // 1.6 = 4 at zoom 12.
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
  // The id doubles as the rank to filter by. Round caps are left out, as they would eat into the
  // gaps; dashes are measured in line widths, so [2, 1.5] at width 3 is 6 pixels on, 4.5 off.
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
  return [
    dashed('path', colours.path, [2, 1.5]),
    dashed('ferry', colours.water, [4, 3]),
    ...casings,
    ...surfaces,
  ];
}
