import { AVATAR_STYLES_BY_TIER, MAP_STYLES_BY_TIER } from '@/records/artStyles';
import type { Tier } from '@/records/user';

export type ArtKind = 'map' | 'avatar';
type TierName = string | null | undefined;

const FROM_LOW_TO_HIGH: Tier[] = ['free', 'lite', 'premium', 'vip'];

/** An unknown tier counts as "free". */
export function getStylesForTier(tier: TierName, kind: ArtKind): readonly string[] {
  const styles: Record<Tier, string[]> =
    kind === 'map' ? MAP_STYLES_BY_TIER : AVATAR_STYLES_BY_TIER;
  return tier && Object.hasOwn(styles, tier) ? styles[tier as Tier] : styles.free;
}

export const canGenerateStyle = (style: string, tier: TierName, kind: ArtKind): boolean =>
  getStylesForTier(tier, kind).includes(style);

/** Styles that the backend has unlocked by name stand in place of the tier's. */
export const isStyleLocked = (
  style: string,
  tier: TierName,
  kind: ArtKind,
  unlocked?: readonly string[] | null,
): boolean => (unlocked?.length ? !unlocked.includes(style) : !canGenerateStyle(style, tier, kind));

export const getMinimumTierForStyle = (style: string, kind: ArtKind): Tier =>
  FROM_LOW_TO_HIGH.find((tier) => canGenerateStyle(style, tier, kind)) ?? 'premium';
