import type { Crop } from '@/platform/pictures/photos.types';

export const MIN_ZOOM = 1;
export const MAX_ZOOM = 3;
export const ZOOM_PRESETS = [1, 1.5, 2, 2.5, 3];

export type Size = {
  width: number;
  height: number;
};
/**
 * How the photo lies under the frame: its centre is so many frames from the frame's. So it lies the
 * same on a phone that is turned or unfolded.
 */
export type Placing = {
  zoom: number;
  x: number;
  y: number;
};
export const CENTRED: Placing = { zoom: MIN_ZOOM, x: 0, y: 0 };

/** The photo as it's drawn without zoom: its shorter side spans the frame. */
export function drawnSize({ width, height }: Size, side: number): Size {
  'worklet';
  const scale = side / Math.min(width, height);
  return { width: width * scale, height: height * scale };
}

export function clampZoom(zoom: number): number {
  'worklet';
  return Math.min(MAX_ZOOM, Math.max(MIN_ZOOM, zoom));
}

/** The nearest place where the photo covers the whole frame. */
export function coverFrame({ zoom, x, y }: Placing, photo: Size): Placing {
  'worklet';
  const { width, height } = drawnSize(photo, 1);
  const within = (offset: number, length: number) => {
    const most = Math.max(0, (length * zoom - 1) / 2);
    return Math.min(most, Math.max(-most, offset));
  };
  return { zoom, x: within(x, width), y: within(y, height) };
}

/** What lies in the frame, in pixels of the photo. */
export function cropRectangle({ zoom, x, y }: Placing, photo: Size): Crop {
  const length = Math.floor(Math.min(photo.width, photo.height) / zoom);
  const begin = (offset: number, whole: number) =>
    Math.min(whole - length, Math.max(0, Math.round((whole - length) / 2 - offset * length)));
  return {
    originX: begin(x, photo.width),
    originY: begin(y, photo.height),
    width: length,
    height: length,
  };
}

/** Of the choices, the one that a zoom between them counts as. */
export const presetOf = (zoom: number): number | undefined =>
  ZOOM_PRESETS.find((preset) => zoom >= preset - 0.25 && zoom < preset + 0.25);
