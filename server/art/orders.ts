import {
  AVATAR_STYLES_BY_TIER,
  AVATAR_STYLE_ORDER,
  MAP_STYLES_BY_TIER,
  MAP_STYLE_ORDER,
} from '../../src/records/artStyles';
import type { PaintingStatus, StyledImageQuota } from '../../src/records/styledMap';
import type { Tier } from '../../src/records/user';
import type { Account, Call } from '../core/backend';
import { Refusal } from '../core/refusal';
import { say } from '../planner/words/said';
import { paintingsOf, type Order, type Painting } from './paintings';

const MONTHLY: Record<Tier, number> = { free: 3, lite: 10, premium: 30, enterprise: 30, vip: 30 };

const tierOf = ({ user }: Account): Tier => user.tier ?? 'free';

export function quotaOf(call: Call, account: Account): StyledImageQuota {
  const monthly_limit = MONTHLY[tierOf(account)];
  const spent = paintingsOf(call.get('backend')).spent(account.id);
  return {
    monthly_limit,
    remaining: Math.max(0, monthly_limit - spent),
    quota_exceeded: spent >= monthly_limit,
    at_half_limit: spent * 2 >= monthly_limit,
  };
}

/** A style that exists and that the account may have. */
export function allowedStyle(account: Account, style: unknown, kind: 'map' | 'avatar') {
  const isMap = kind === 'map';
  const all: readonly string[] = isMap ? MAP_STYLE_ORDER : AVATAR_STYLE_ORDER;
  if (typeof style !== 'string' || !all.includes(style)) throw new Refusal(422, 'No such style');
  const tier = tierOf(account);
  const allowed: string[] = (isMap ? MAP_STYLES_BY_TIER : AVATAR_STYLES_BY_TIER)[tier];
  if (!allowed.includes(style)) {
    throw new Refusal(403, say('style_not_in_plan'), { requires_upgrade: true });
  }
  return style;
}

export const isUnderWay = (status: PaintingStatus): boolean =>
  status === 'pending' || status === 'processing';

/**
 * Orders the pictures of one press. Pressed again while they are being painted, or sent again after
 * a lost answer, it costs nothing and changes nothing.
 */
export function order(call: Call, account: Account, orders: Order[], replaced: Painting[]): void {
  const paintings = paintingsOf(call.get('backend'));
  if (replaced.some((one) => isUnderWay(paintings.statusOf(one)))) return;
  const { quota_exceeded, monthly_limit } = quotaOf(call, account);
  if (quota_exceeded) {
    throw new Refusal(429, `The monthly limit of ${monthly_limit} pictures is reached`);
  }
  paintings.order(orders, replaced);
}
