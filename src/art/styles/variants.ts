import type { AspectRatio, StyledMap } from '@/records/styledMap';

/** Width divided by height. Of two that fit alike, the earlier is taken. */
export const VARIANT_RATIOS: Record<AspectRatio, number> = {
  portrait: 9 / 16,
  cinematic: 1,
  landscape: 16 / 9,
};
const ALL_RATIOS = Object.keys(VARIANT_RATIOS) as AspectRatio[];

const isFinished = (map: StyledMap): boolean => map.status === 'completed' && !!map.image_url;

export const getEffectiveAspectRatio = (map: StyledMap): AspectRatio =>
  map.aspect_ratio || 'portrait';

/** The ratio that suits a stage of this size best. */
export function pickBestVariant(
  width: number,
  height: number,
  ratios: readonly AspectRatio[],
): AspectRatio {
  const stage = width / height;
  let best: AspectRatio = 'portrait';
  let distance = Infinity;
  for (const ratio of ratios) {
    const away = Math.abs(stage - VARIANT_RATIOS[ratio]);
    if (away < distance) [best, distance] = [ratio, away];
  }
  return best;
}

/** Of what is finished. */
export function pickBestVariantMap(
  maps: readonly StyledMap[],
  width: number,
  height: number,
): StyledMap | null {
  const finished = maps.filter(isFinished);
  const best = pickBestVariant(width, height, finished.map(getEffectiveAspectRatio));
  return finished.find((map) => getEffectiveAspectRatio(map) === best) ?? finished[0] ?? null;
}

/** What of one style belongs on a screen of this size, also when its painting has failed. */
export function getIdealVariantForScreen(
  maps: readonly StyledMap[],
  width: number,
  height: number,
): { variant: StyledMap | null; isFailed: boolean; idealRatio: AspectRatio } {
  const idealRatio = pickBestVariant(width, height, ALL_RATIOS);
  const ideal = maps.find((map) => getEffectiveAspectRatio(map) === idealRatio);
  return {
    variant: ideal ?? maps.find(isFinished) ?? null,
    isFailed: ideal?.status === 'failed',
    idealRatio,
  };
}

export const getVariantsForStyle = (maps: readonly StyledMap[], style: string): StyledMap[] =>
  maps.filter((map) => map.style === style && isFinished(map));
