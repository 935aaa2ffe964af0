/** For several trackings on one page, in the order in which they are listed. */
const SERIES_COLORS = ['#0066cc', '#e67e22', '#8e44ad', '#16a085', '#c0392b', '#5d6d7e'];
const IN_THE_DARK = ['#4da3ff', '#f0a35e', '#c592dc', '#3fc9ad', '#f08d83', '#a3b1bf'];
/** Dark enough for small words on a white page. */
const AS_WORDS = ['#0066cc', '#a8550c', '#8e44ad', '#0c7561', '#c0392b', '#5d6d7e'];

export const seriesColor = (i: number): string => SERIES_COLORS[i % SERIES_COLORS.length];

/** That colour on the page as it is, dark or light, and the ink of words about the series. */
export function seriesInks(series: string, isDarkMode: boolean): { color: string; ink: string } {
  const i = SERIES_COLORS.indexOf(series);
  const color = (isDarkMode && IN_THE_DARK[i]) || series;
  return { color, ink: (!isDarkMode && AS_WORDS[i]) || color };
}
