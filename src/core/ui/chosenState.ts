/** For a button that stays pressed, or one of several that is. Browsers have a word of their own for it. */
export const chosenState = (is: boolean | undefined) => ({
  accessibilityState: { selected: is },
  'aria-pressed': is,
});
