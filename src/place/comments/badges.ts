import { LONGEST_OPINION } from '@/records/opinion';

import { recommendationTexts } from './recommendationTexts';

/** What a place can be praised or warned for, in the order in which it is offered. */
export const BADGE_KEYS = [
  ...(['best_for_photos', 'historical', 'romantic', 'hidden_gem'] as const),
  ...(['family_friendly', 'great_food', 'scenic_views', 'indoor'] as const),
  ...(['hike_required', 'touristy', 'long_queues', 'overpriced'] as const),
];
type BadgeKey = (typeof BADGE_KEYS)[number];

export const badgeText = (key: BadgeKey) => `creator_recommendation.badge.${key}` as const;

const { rows } = recommendationTexts;
/** By their labels in all languages, since a comment keeps that of its writer. */
const byLabel = new Map(
  BADGE_KEYS.flatMap((key) =>
    Object.values(rows[badgeText(key)]).map((label) => [String(label), key] as const),
  ),
);

export const badgeKeyForLabel = (label: string): BadgeKey | null => byLabel.get(label) ?? null;

const tokenOf = (label: string) => `[${label}]`;

export const hasBadge = (text: string, label: string): boolean => text.includes(tokenOf(label));

/** Puts a badge before the text, or takes it away. What would get too long stays as it is. */
export function toggleBadge(text: string, label: string, longest = LONGEST_OPINION): string {
  const token = tokenOf(label);
  const at = text.indexOf(token);
  if (at >= 0)
    return (text.slice(0, at) + text.slice(at + token.length).replace(/^ /, '')).trimStart();
  const next = `${token} ${text.trimStart()}`;
  return next.length > longest ? text : next;
}

/** The words of a text and, between them, what stands in square brackets. */
export function badgeSegments(text: string): { text: string; inBrackets: boolean }[] {
  return text
    .split(/\[([^\]\n\r]+)\]/)
    .map((part, i) => ({ text: i % 2 ? part : part.trim(), inBrackets: i % 2 === 1 }))
    .filter((part) => part.text);
}
