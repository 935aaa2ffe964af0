import type { AspectRatio, StyledMap } from '../../src/records/styledMap';
import type { Backend } from '../core/backend';
import { journeyOfScope, traceOf, type Scope } from './journeys';
import { boundsOf, frameAround, sizeOf } from './painting/frame';
import type { StoredJourney } from './painting/journey';
import { MAP_PAINTS } from './painting/mapStyles';
import { paintingsOf, type Painting } from './paintings';
import type { MapStyle } from '../../src/records/artStyles';

export interface MapContent {
  ratio: AspectRatio;
  /** As it was when the map was ordered. */
  journey: StoredJourney;
}

export const RATIOS: AspectRatio[] = ['portrait', 'cinematic', 'landscape'];
const THUMBNAIL = 360;

export const subjectOf = ({ tripId, day }: Scope): string =>
  day ? `udi ${day.id}` : `utp ${tripId}`;

export const mapPaintingsOf = (backend: Backend, scope: Scope, owner: number) =>
  paintingsOf(backend).ofSubject(subjectOf(scope), owner) as Painting<MapContent>[];

/** The painted maps of a trip or a day, as the app reads them. */
export function styledMaps(backend: Backend, scope: Scope, owner: number): StyledMap[] {
  const paintings = mapPaintingsOf(backend, scope, owner);
  if (!paintings.length) return [];
  const trace = traceOf(journeyOfScope(backend, scope));
  return paintings.map((painting) => {
    const { id, style, secret, content } = painting;
    const { ratio, journey } = content;
    const status = paintingsOf(backend).statusOf(painting);
    const address = `/pictures/painted/${secret}.jpg`;
    return {
      id,
      style,
      status,
      aspect_ratio: ratio,
      cropped_bounds: boundsOf(frameAround(journey.stops, ratio)),
      dimensions: sizeOf(ratio),
      edge_color: MAP_PAINTS[style as MapStyle].water[1],
      stops_changed: traceOf(journey) !== trace,
      ...(status === 'completed' && {
        image_url: address,
        thumbnail_url: `${address}?w=${THUMBNAIL}`,
      }),
    };
  });
}
