import type { Tier, User } from '@/records/user';

import type { SignInReason } from './signInReasons';

const LEVELS: Record<Tier, number> = { free: 0, lite: 1, premium: 2, enterprise: 3, vip: 4 };

interface Limits {
  /** Styled maps and avatars a month. */
  styledImages: number;
  /** Who may watch over one trip. */
  watchers: number;
  priceTrackings: number;
}

const HIGHEST: Limits = { styledImages: 30, watchers: 20, priceTrackings: 50 };
const LIMITS: Record<Tier, Limits> = {
  free: { styledImages: 3, watchers: 1, priceTrackings: 5 },
  lite: { styledImages: 10, watchers: 5, priceTrackings: 20 },
  premium: HIGHEST,
  enterprise: HIGHEST,
  vip: HIGHEST,
};

const FEATURE_TIERS = {
  offline_mode: 'free',
  styled_avatars: 'lite',
  styled_maps: 'lite',
  advanced_ai: 'lite',
  live_translation: 'free',
  photo_translation: 'free',
  voice_choice: 'lite',
  custom_map_pins: 'lite',
  no_ads: 'premium',
  travel_safety_alerts: 'premium',
  api_access: 'enterprise',
  team_management: 'enterprise',
} as const satisfies Record<string, Tier>;

export type Feature = keyof typeof FEATURE_TIERS;
type TierName = string | null | undefined;

const tierOf = (name: TierName): Tier | null => {
  const tier = name?.toLowerCase() ?? '';
  return Object.keys(LEVELS).includes(tier) ? (tier as Tier) : null;
};

export const isValidTier = (name: TierName): boolean => tierOf(name) !== null;
/** An unknown tier counts as "free". */
export const getTierLevel = (name: TierName): number => LEVELS[tierOf(name) ?? 'free'];
export const isTierHigher = (a: TierName, b: TierName): boolean =>
  getTierLevel(a) > getTierLevel(b);
export const isTierAtLeast = (a: TierName, b: TierName): boolean =>
  getTierLevel(a) >= getTierLevel(b);

export const getMinimumTierForFeature = (feature: Feature): Tier => FEATURE_TIERS[feature];
export const getStyledImageMonthlyLimit = (name: TierName): number => {
  const tier = tierOf(name);
  return tier ? LIMITS[tier].styledImages : 0;
};
export const getWatcherLimit = (name: TierName): number => LIMITS[tierOf(name) ?? 'free'].watchers;
export const getPriceTrackingLimit = (name: TierName): number =>
  LIMITS[tierOf(name) ?? 'free'].priceTrackings;

export const hasMinimumTier = (user: User | null, tier: TierName): boolean =>
  !!user && isTierAtLeast(user.effective_tier || user.tier, tier);

/** Whether signing in with an account may lift a limit. */
export const canSignInToLiftLimits = (user: User | null): boolean =>
  !user || user.anonymous === true;

export const signInForLimitRoute = (signInReason: SignInReason = 'account_required') => ({
  pathname: '/(tabs)/profile' as const,
  params: { signInReason },
});
