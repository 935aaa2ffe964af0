import { channelsOf, luminance } from '@/core/ui/luminance';

export const TAPPABLE_TINT = 0.16;
/** The ground of a box where the colour behind the printed text isn't known. */
export const FALLBACK_BOX_FILL = 'rgba(250, 250, 247, 0.92)';
const FALLBACK_OPAQUE = '#fafaf7';
export const UNSURE_COLOR = '#f5b301';
export const UNSURE_ON_COLOR = '#2a1f00';

const DARK_INK = '#111111';
const LIGHT_INK = '#ffffff';

/** The ink with the higher contrast. */
export function readableTextColor(background: string): string {
  const light = luminance(background);
  if (light === null) return DARK_INK;
  const ground = light + 0.05;
  const darkInk = luminance(DARK_INK)! + 0.05;
  return 1.05 / ground <= ground / darkInk ? DARK_INK : LIGHT_INK;
}

export function mixHex(from: string, to: string, amount: number): string {
  const [a, b] = [channelsOf(from), channelsOf(to)];
  if (!a || !b) return from;
  const share = Math.min(1, Math.max(0, amount));
  const mixed = a.map((value, i) => Math.round(value + (b[i] - value) * share));
  return `#${mixed.map((value) => value.toString(16).padStart(2, '0')).join('')}`;
}

/** A box that can be pressed is tinted with the theme's own colour. */
export function boxColors(background: string | undefined, tint: string | null) {
  const ground = background ?? FALLBACK_OPAQUE;
  const mixed = tint ? mixHex(ground, tint, TAPPABLE_TINT) : ground;
  return {
    fill: background || tint ? mixed : FALLBACK_BOX_FILL,
    ink: readableTextColor(mixed),
  };
}
