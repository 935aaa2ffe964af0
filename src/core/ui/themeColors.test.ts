/*
 * Measures the contrast of each listed ink on its ground in both schemes and gathers the pairs
 * below `READABLE`. The gathered list must be empty, so one failed run names every faint pair with
 * its value.
 */
import { contrastOf, READABLE } from './contrast.testkit';
import { type ColorName, darkInksOnTint, themeColors } from './themeColors';

/** What is written on what. Grounds other than those of pages and cards are tints. */
const WRITTEN: Partial<Record<ColorName, ColorName[]>> = {
  background: ['text', 'textSecondary', 'link', 'primary', 'errorText'],
  cardBackground: ['text', 'textSecondary', 'link', 'primary', 'errorText', 'buttonTextSecondary'],
  inputBackground: ['text', 'textSecondary'],
  backgroundTertiary: ['text', 'textSecondary'],
  tapbackBackground: ['textSecondary'],
  primaryLight: ['text', 'textSecondary', 'primary'],
  primary: ['buttonText'],
  info: ['buttonText'],
  danger: ['buttonText'],
  buttonPrimary: ['buttonText'],
  buttonPrimaryPressed: ['buttonText'],
  buttonSecondaryPressed: ['buttonTextSecondary'],
  successBackground: ['text'],
  warningBackground: ['text', 'warningText'],
  errorBackground: ['errorText'],
};
const PLAIN = ['background', 'cardBackground'];

test.each(['light', 'dark'] as const)('every text can be read on its ground: %s', (scheme) => {
  const colors = themeColors[scheme];
  const faint = Object.entries(WRITTEN).flatMap(([ground, inks]) =>
    inks.flatMap((ink) => {
      // Only in the dark scheme and on a tint can an ink have a colour of its own. Where
      // `darkInksOnTint` has none, the theme's colour is measured, as it is for `text` on
      // `background`.
      const onTint = scheme === 'dark' && !PLAIN.includes(ground) && darkInksOnTint[ink];
      const contrast = contrastOf(onTint || colors[ink], colors[ground as ColorName]);
      // `flatMap` drops the empty array, so a readable pair leaves nothing.
      return contrast < READABLE ? `${ink} on ${ground}: ${contrast.toFixed(2)}` : [];
    }),
  );
  expect(faint).toEqual([]);
});
