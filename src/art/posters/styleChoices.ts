import { apiFetchJSON } from '@/core/client/apiFetch';
import { apiPath } from '@/core/client/path';
import { MAP_STYLE_ORDER } from '@/records/artStyles';
import type { StyledMap } from '@/records/styledMap';

import { getEffectiveAspectRatio } from '../styles/variants';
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

const RATIOS = ['portrait', 'cinematic', 'landscape'] as const;

function pictureOf(style: string, maps: readonly StyledMap[]): string | null {
  const painted = maps.filter((map) => map.style === style && map.status === 'completed');
  const best = RATIOS.map((ratio) =>
    painted.find((map) => getEffectiveAspectRatio(map) === ratio),
  ).find(Boolean);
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

const pathOf = ({ userId, tripId }: PosterScope) =>
  apiPath`/users/${userId}/user_trip_preferences/${tripId}`;

export const readStyleChoices = async (
  scope: PosterScope,
  ofTier: readonly string[],
): Promise<StyleChoice[]> =>
  choicesIn(await apiFetchJSON<StylesAnswer>(`${pathOf(scope)}/styled_maps`), ofTier);

/** A trip and its days have one style. */
export const chooseMapStyle = (scope: PosterScope, map_style: string): Promise<unknown> =>
  apiFetchJSON(`/api/mobile${pathOf(scope)}`, {
    method: 'PATCH',
    body: JSON.stringify({ user_trip_preference: { map_style } }),
  });
