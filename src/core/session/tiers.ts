import type { Tier, User } from '@/records/user';

import type { SignInReason } from './signInReasons';

const LEVELS: Record<Tier, number> = { free: 0, lite: 1, premium: 2, enterprise: 3, vip: 4 };

type TierName = string | null | undefined;

const tierOf = (name: TierName): Tier | null => {
  const tier = name?.toLowerCase() ?? '';
  return Object.keys(LEVELS).includes(tier) ? (tier as Tier) : null;
};

export const isValidTier = (name: TierName): boolean => tierOf(name) !== null;

/** An unknown tier counts as "free". */
const levelOf = (name: TierName): number => LEVELS[tierOf(name) ?? 'free'];

export const mayAddPins = (user: User | null): boolean =>
  !!user && levelOf(user.effective_tier || user.tier) >= LEVELS.lite;

/** Whether signing in with an account may lift a limit. */
export const canSignInToLiftLimits = (user: User | null): boolean =>
  !user || user.anonymous === true;

export const signInForLimitRoute = (signInReason: SignInReason = 'account_required') => ({
  pathname: '/(tabs)/profile' as const,
  params: { signInReason },
});
