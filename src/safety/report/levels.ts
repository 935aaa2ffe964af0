import { safetyTexts } from './safetyTexts';

/** Inks that can be read on cards by day and by night. */
const LEVELS = {
  low: { light: '#15803d', dark: '#4ade80' },
  moderate: { light: '#b45309', dark: '#fbbf24' },
  elevated: { light: '#c2410c', dark: '#fb923c' },
  high: { light: '#b91c1c', dark: '#f87171' },
} as const;
const UNKNOWN = { light: '#6b7280', dark: '#a1a1aa' };

const isLevel = (word: string): word is keyof typeof LEVELS => Object.hasOwn(LEVELS, word);

export const levelInk = (word: string | null | undefined) => {
  const level = word || 'low';
  return isLevel(level) ? LEVELS[level] : UNKNOWN;
};

/** A level that the app doesn't know stands as it came. */
export const levelText = (
  word: string | null | undefined,
  t: (key: `travel_safety.level.${keyof typeof LEVELS}` & keyof typeof safetyTexts.rows) => string,
): string => {
  const level = word || 'low';
  return isLevel(level) ? t(`travel_safety.level.${level}`) : level;
};
