/** An agency's own colour, when it is one and white words can be read on it. */
export function brandColor(color: string | null | undefined): string | undefined {
  if (!color || !/^#[\da-f]{6}$/i.test(color)) return undefined;
  const [red, green, blue] = [1, 3, 5].map((at) => {
    const part = parseInt(color.slice(at, at + 2), 16) / 255;
    return part <= 0.04045 ? part / 12.92 : ((part + 0.055) / 1.055) ** 2.4;
  });
  const lightness = 0.2126 * red + 0.7152 * green + 0.0722 * blue;
  return lightness < 0.183 ? color : undefined;
}
