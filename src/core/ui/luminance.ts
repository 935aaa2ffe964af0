/** Red, green and blue of "#rrggbb", or null for what isn't written so. */
export const channelsOf = (color: string): number[] | null =>
  /^#[0-9a-f]{6}$/i.test(color)
    ? [1, 3, 5].map((at) => parseInt(color.slice(at, at + 2), 16))
    : null;

/** The relative luminance of WCAG 2, or null for what isn't written as "#rrggbb". */
export function luminance(color: string): number | null {
  const channels = channelsOf(color);
  if (!channels) return null;
  const [red, green, blue] = channels.map((value) => {
    const c = value / 255;
    return c <= 0.04045 ? c / 12.92 : ((c + 0.055) / 1.055) ** 2.4;
  });
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
}
