import type { LocaleCode } from '@/core/texts/locales';
import { textIn } from '@/core/texts/texts';

import './focusTagTexts';

/** What a trip can be about: its categories, and each tag's value with its picture. */
export const FOCUS_TAGS = {
  activities: {
    outdoor_adventures: '🏔️',
    hiking_trails: '🥾',
    cycling_tours: '\u{1F6B4}\u200D\u2642\uFE0F',
    winter_sports: '⛷️',
    diving: '🤿',
    trekking: '\u{1F3C3}\u200D\u2640\uFE0F',
    water_sports: '\u{1F3C4}\u200D\u2642\uFE0F',
    extreme_sports: '🪂',
  },
  travel_style: {
    relaxed_pace: '☕',
    road_trip: '🚗',
    cruise: '🚢',
    rv_trip: '🚐',
    camping_trip: '⛺',
    backpacking: '🎒',
    luxury: '💎',
    local: '🏘️',
    one_hotel_only: '🏨',
  },
  interests: {
    cultural_sites: '🏛️',
    iconic_sites: '🗽',
    foodie_experiences: '🍽️',
    photography_spots: '📸',
    hidden_gems: '🔍',
    art_galleries: '🎨',
    nightlife: '🌃',
    shopping: '🛍️',
    wellness: '\u{1F9D8}\u200D\u2640\uFE0F',
    wildlife: '🦁',
  },
  travel_group: {
    family_friendly: '\u{1F468}\u200D\u{1F469}\u200D\u{1F467}\u200D\u{1F466}',
    couples: '💑',
    solo: '\u{1F6B6}\u200D\u2642\uFE0F',
    groups: '👥',
    seniors: '👴',
    pets_friendly: '🐾',
  },
  budget: { budget: '💵', mid_range: '💳', splurge: '💸' },
} as const;

export type FocusTagCategory = keyof typeof FOCUS_TAGS;

export const CATEGORY_ICONS: Record<FocusTagCategory, string> = {
  activities: '🎯',
  travel_style: '✈️',
  interests: '🎨',
  travel_group: '👥',
  budget: '💰',
};

const icons: Record<string, string> = Object.assign({}, ...Object.values(FOCUS_TAGS));

const POPULAR_TAGS = [
  'family_friendly',
  'iconic_sites',
  'photography_spots',
  'road_trip',
  'budget',
  'relaxed_pace',
];

/** The order in which tags are offered where there is no room for all: what most people choose first. */
export const OFFERED_TAGS = [...new Set([...POPULAR_TAGS, ...Object.keys(icons)])];

export const getTagIcon = (value: string): string =>
  Object.hasOwn(icons, value) ? icons[value] : '🏷️';

/** A tag in words. Trips may also carry tags that the app does not know. */
export function getTagName(value: string, locale: LocaleCode): string {
  const words = value.charAt(0).toUpperCase() + value.slice(1).replaceAll('_', ' ');
  return textIn(locale, `focus_tags.${value}`, { default: words });
}

/** With its picture, as it stands on a chip. */
export const getTagDisplay = (value: string, locale: LocaleCode): string =>
  [...(Object.hasOwn(icons, value) ? [icons[value]] : []), getTagName(value, locale)].join(' ');

export const toggleTag = (tags: readonly string[], value: string): string[] =>
  tags.includes(value) ? tags.filter((tag) => tag !== value) : [...tags, value];

/** "🍽️ Foodie  ·  🎨 Art  +1" */
export function summarizeTags(tags: readonly string[], locale: LocaleCode): string {
  const named = tags.slice(0, 2).map((tag) => getTagDisplay(tag, locale));
  return named.join('  ·  ') + (tags.length > 2 ? `  +${tags.length - 2}` : '');
}
