// Worklets: they run with the fingers, beside the screen's own logic.

export const MAX_ZOOM = 4;
export const DOUBLE_TAP_ZOOM = 2.5;
/** Below this a photo counts as whole. */
export const ZOOMED = 1.02;

export const clampZoom = (scale: number): number => {
  'worklet';
  return Math.min(MAX_ZOOM, Math.max(1, scale));
};

/** How far a photo that is drawn larger than its page reaches over each edge. */
export const panLimit = (scale: number, size: number): number => {
  'worklet';
  return Math.max(0, (size * (scale - 1)) / 2);
};

export const clampPan = (shift: number, scale: number, size: number): number => {
  'worklet';
  const limit = panLimit(scale, size);
  return Math.min(limit, Math.max(-limit, shift));
};

/** The shift that leaves the pressed spot under the finger. */
export const focalPan = (at: number, size: number, scale: number): number => {
  'worklet';
  return clampPan((size / 2 - at) * (scale - 1), scale, size);
};
