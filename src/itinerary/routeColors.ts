/** The first stop of a list, those between, and the last: alike in lists and on maps. */
const COLORS = {
  light: { first: '#22C55E', between: '#3B82F6', last: '#A855F7' },
  dark: { first: '#00A300', between: '#0066CC', last: '#800080' },
};

export function positionColor(index: number, count: number, isDarkMode: boolean): string {
  const colors = COLORS[isDarkMode ? 'dark' : 'light'];
  if (index === 0) return colors.first;
  return index === count - 1 ? colors.last : colors.between;
}
