/** Of the numbers on markers, in the light and in the dark. */
export const MARKER_NUMBER_COLOR = '#ffffff';

const MARKER_COLORS = { first: '#15803D', middle: '#2563EB', last: '#9333EA' };

/** The first stop, those between, and the last: alike on maps and in the lists beside them. */
export function getMarkerColor(index: number, count: number): string {
  if (index === 0) return MARKER_COLORS.first;
  return index === count - 1 ? MARKER_COLORS.last : MARKER_COLORS.middle;
}
