/** The few sizes that every screen is built from, in points. */
export const space = { xs: 4, s: 8, m: 12, l: 16, xl: 24, xxl: 32 } as const;
export const radius = { s: 8, m: 12, l: 16, xl: 24, round: 999 } as const;
export const textSize = {
  caption: 12,
  small: 14,
  body: 16,
  title: 20,
  large: 26,
  hero: 32,
} as const;
export const lineHeight = {
  caption: 16,
  small: 20,
  body: 24,
  title: 26,
  large: 32,
  hero: 38,
} as const;
/** The smallest thing that a thumb hits without looking. */
export const touch = 44;
/** Text wider than this is tiring to read, so wide screens leave the rest free. */
export const readingWidth = 640;
