import { apiFetchJSON, apiSend } from '@/core/client/apiFetch';
import { apiPath } from '@/core/client/path';
import { repeatable } from '@/core/client/repeatable';
import { MAP_STYLE_ORDER } from '@/records/artStyles';
import type { StyledMap } from '@/records/styledMap';

import { getVariantsForStyle, pickBestVariantMap } from '../styles/variants';
import type { PosterScope } from './posterCalls';

export interface StyleChoice {
  key: string;
  /** The trip's own map in this style, when there is one. */
  picture: string | null;
}

interface StylesAnswer {
  available_styles?: { key: string; locked?: boolean }[] | null;
  styled_maps?: StyledMap[] | null;
}

function pictureOf(style: string, maps: readonly StyledMap[]): string | null {
  const best = pickBestVariantMap(getVariantsForStyle(maps, style), 9, 16);
  return best?.thumbnail_url || best?.image_url || null;
}

/**
 * What the account may choose from: known styles in their order, then new ones. Where the backend
 * doesn't say, its tier does.
 */
export function choicesIn(
  { available_styles, styled_maps }: StylesAnswer,
  ofTier: readonly string[] = [],
): StyleChoice[] {
  const named = available_styles ?? ofTier.map((key) => ({ key, locked: false }));
  const open = new Set(named.flatMap(({ key, locked }) => (locked ? [] : key)));
  const known = MAP_STYLE_ORDER.filter((key) => open.has(key));
  const keys = new Set<string>([...known, ...open]);
  return [...keys].map((key) => ({ key, picture: pictureOf(key, styled_maps ?? []) }));
}

type OfTrip = Pick<PosterScope, 'userId' | 'tripId'>;

const pathOf = ({ userId, tripId }: OfTrip) =>
  apiPath`/users/${userId}/user_trip_preferences/${tripId}`;

export const readStyleChoices = async (
  trip: OfTrip,
  ofTier: readonly string[],
): Promise<StyleChoice[]> =>
  choicesIn(await apiFetchJSON<StylesAnswer>(`${pathOf(trip)}/styled_maps`), ofTier);

/** A trip and its days have one style. */
export const chooseMapStyle = (trip: OfTrip, map_style: string): Promise<void> =>
  apiSend(
    `/api/mobile${pathOf(trip)}`,
    repeatable('PATCH', { user_trip_preference: { map_style } }),
  );
