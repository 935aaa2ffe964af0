/** Fits beside an icon: 12.3K. */
export const formatCount = (count: number): string =>
  count >= 1000 ? `${(count / 1000).toFixed(1)}K` : String(count);
