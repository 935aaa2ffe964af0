import type { MapStyle } from '../../src/records/artStyles';
import type { AspectRatio } from '../../src/records/styledMap';
import type {
  TripSummaryDefaults,
  TripSummaryImage,
  TripSummaryOverrides,
  TripSummaryStylePreview,
  TripSummaryVariant,
} from '../../src/records/tripSummary';
import type { PosterLanguage } from '../../src/posters/posterWords';
import type { Scope } from '../art/journeys';
import { mapPaintingsOf, styledMaps, subjectOf, type MapContent } from '../art/mapPaintings';
import { paintingsOf, type Painting } from '../art/paintings';
import type { Backend } from '../core/backend';
import { tripsOf } from '../trips/trips';
import { ownTextsOf } from './ownTexts';

/** Everything that a poster shows, as it was when it was ordered. */
export interface PosterContent {
  variant: TripSummaryVariant;
  language: PosterLanguage;
  overrides: TripSummaryOverrides;
  defaults: TripSummaryDefaults;
  /** Of a day: the stops that its map shows. */
  mapKeptStops: string[] | null;
  isDay: boolean;
  map: MapContent;
  /** The map was ordered with the poster, and is painted first. */
  waits: boolean;
}

const FALLBACK: MapStyle = 'formal';
const THUMBNAIL = 360;

export const posterSubject = (scope: Scope): string => `poster ${subjectOf(scope)}`;

export const postersOf = (backend: Backend, scope: Scope, owner: number) =>
  paintingsOf(backend).ofSubject(posterSubject(scope), owner) as Painting<PosterContent>[];

const styleOf = (backend: Backend, { tripId }: Scope): MapStyle | null =>
  (tripsOf(backend).get(tripId)?.record.map_style as MapStyle | null | undefined) ?? null;

/** Under the map of a long trip stands a long list of days, so the map itself is square. */
const LONG_TRIP = 4;
export const ratioFor = (backend: Backend, { tripId, day }: Scope): AspectRatio =>
  !day && tripsOf(backend).days(tripId).length > LONG_TRIP ? 'cinematic' : 'portrait';

/** The finished map that a poster is drawn over. */
export function mapBehind(backend: Backend, scope: Scope, owner: number, style: string) {
  const maps = mapPaintingsOf(backend, scope, owner).filter((map) => map.style === style);
  const ratio = ratioFor(backend, scope);
  const finished = maps.filter((map) => paintingsOf(backend).statusOf(map) === 'completed');
  return finished.find(({ content }) => content.ratio === ratio) ?? finished[0] ?? null;
}

export function stylePreview(
  backend: Backend,
  scope: Scope,
  owner: number,
): TripSummaryStylePreview {
  const fallback = mapBehind(backend, scope, owner, FALLBACK);
  // Posters of travellers who chose nothing are made over it, so nothing is painted first.
  const selected = styleOf(backend, scope) ?? (fallback && FALLBACK);
  const chosen = selected && mapBehind(backend, scope, owner, selected);
  const painting = chosen ?? fallback;
  const map = styledMaps(backend, scope, owner).find(({ id }) => id === painting?.id);
  return {
    selected_style: selected,
    selected_style_completed: !!chosen,
    fallback_style: FALLBACK,
    fallback_reason: selected && !chosen ? 'styled_map_not_yet_generated' : null,
    selected_styled_map_url: map?.image_url,
    selected_styled_map_thumbnail_url: map?.thumbnail_url,
    selected_styled_map_edge_color: map?.edge_color,
    selected_styled_map_aspect_ratio: map?.aspect_ratio,
  };
}

export const posterStyle = (backend: Backend, scope: Scope): MapStyle =>
  styleOf(backend, scope) ?? FALLBACK;

/** The map takes its time, and then the poster does. */
export function posterStatus(backend: Backend, poster: Painting<PosterContent>) {
  const { begun, content } = poster;
  const slower = content.waits ? { ...poster, begun: (begun + backend.now()) / 2 } : poster;
  return paintingsOf(backend).statusOf(slower);
}

export const posterImages = (backend: Backend, scope: Scope, owner: number): TripSummaryImage[] =>
  postersOf(backend, scope, owner).map((poster) => {
    const { id, style, secret, content } = poster;
    const { variant, waits } = content;
    const status = posterStatus(backend, poster);
    const address = `/pictures/posters/${secret}.png`;
    return {
      id,
      variant,
      style,
      status,
      waiting_for_map: waits && paintingsOf(backend).statusOf(poster) !== 'completed',
      user_overrides: ownTextsOf(backend).get(subjectOf(scope), owner, variant),
      ...(status === 'completed' && {
        image_url: address,
        thumbnail_url: `${address}?w=${THUMBNAIL}`,
      }),
    };
  });
