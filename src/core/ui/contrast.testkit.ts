function lightness(color: string): number {
  const [red, green, blue] = [1, 3, 5].map((at) => {
    const part = parseInt(color.slice(at, at + 2), 16) / 255;
    return part <= 0.04045 ? part / 12.92 : ((part + 0.055) / 1.055) ** 2.4;
  });
  return 0.2126 * red + 0.7152 * green + 0.0722 * blue;
}

/** Everybody can read text from here on, in small letters too. */
export const READABLE = 4.5;

/** How well one colour stands out from another, both written as "#rrggbb": from 1 to 21. */
export function contrastOf(a: string, b: string): number {
  const [light, dark] = [lightness(a), lightness(b)].sort((one, other) => other - one);
  return (light + 0.05) / (dark + 0.05);
}
