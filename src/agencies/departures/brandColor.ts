import { luminance } from '@/core/ui/luminance';

/** An agency's own colour, when it is one and white words can be read on it. */
export function brandColor(color: string | null | undefined): string | undefined {
  const light = color ? luminance(color) : null;
  return color && light !== null && light < 0.183 ? color : undefined;
}
