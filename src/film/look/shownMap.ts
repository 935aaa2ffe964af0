import type { AspectRatio, StyledMap } from '@/records/styledMap';
import { getIdealVariantForScreen, pickBestVariantMap } from '@/art/styles/variants';

interface Size {
  width: number;
  height: number;
}

interface ShownMap {
  map: StyledMap | null;
  /** What would fit the stage was not finished, and neither was another size. */
  failed: { ratio: AspectRatio; message: string | null } | null;
}

/** Of the chosen style, what fits the stage. Without a list of them, the choice itself. */
export function shownMap(
  chosen: StyledMap | null,
  known: readonly StyledMap[],
  { width, height }: Size,
): ShownMap {
  if (!chosen) return { map: null, failed: null };
  const all = known.filter(({ style }) => style === chosen.style);
  const finished = pickBestVariantMap(all, width, height);
  if (finished) return { map: finished, failed: null };
  const { variant, isFailed, idealRatio } = getIdealVariantForScreen(all, width, height);
  const failed = { ratio: idealRatio, message: variant?.error_message ?? null };
  return { map: chosen, failed: isFailed ? failed : null };
}

type Shared = {
  map_style?: string | null;
  styled_map_variants?: readonly Partial<StyledMap>[] | null;
};

/** The maps that a shared trip brings along. Some of them say less than the maker's own. */
export const sharedMaps = ({ map_style, styled_map_variants }: Shared): StyledMap[] =>
  (styled_map_variants ?? []).map((map, i) => ({
    ...map,
    id: map.id ?? -1 - i,
    style: map.style || map_style || 'preset',
    status: map.status || 'completed',
  }));
