/** Keeps the size and the place of what is scrolled, and lets no key press reach it. */
export const hiddenScreen = { visibility: 'hidden' } as object;
