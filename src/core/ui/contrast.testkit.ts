import { luminance } from './luminance';

/** Everybody can read text from here on, in small letters too. */
export const READABLE = 4.5;

/** How well one colour stands out from another, both written as "#rrggbb": from 1 to 21. */
export function contrastOf(a: string, b: string): number {
  const [light, dark] = [luminance(a)!, luminance(b)!].sort((one, other) => other - one);
  return (light + 0.05) / (dark + 0.05);
}
