/** The page shows its opening picture until the app draws over it. */
export const hideSplash = (): void => document.getElementById('opening')?.remove();
