const MIN_ASPECT = 0.8;
const MAX_ASPECT = 16 / 9;
const USUAL_ASPECT = 4 / 3;
/** Photos that differ less from their frame fill it. */
const TOLERANCE = 0.02;

interface Sized {
  width?: number | string | null;
  height?: number | string | null;
}

/** Width by height, or null when the record does not say it. */
export function photoAspect({ width, height }: Sized): number | null {
  const [across, down] = [Number(width), Number(height)];
  return across > 0 && down > 0 && Number.isFinite(across + down) ? across / down : null;
}

/** One frame for all photos of a pin, shaped after the first. */
export function pinPhotoFrame(photos: Sized[], availableWidth: number, highest = Infinity) {
  const first = photos.map(photoAspect).find((aspect) => aspect !== null) ?? USUAL_ASPECT;
  const aspect = Math.min(MAX_ASPECT, Math.max(MIN_ASPECT, first));
  const width = Math.max(0, availableWidth);
  return { width, height: Math.round(Math.min(width / aspect, highest)), aspect };
}

/** Beside words, which take the room that a photo leaves. */
export function narrowPhotoFrame(photos: Sized[], availableWidth: number, highest: number) {
  const { width, height, aspect } = pinPhotoFrame(photos, availableWidth, highest);
  return { width: Math.min(width, Math.round(height * aspect)), height, aspect };
}

export function pinPhotoFit(
  photo: Sized,
  frame: { width: number; height: number },
): 'cover' | 'contain' {
  const aspect = photoAspect(photo);
  if (!aspect || !frame.height) return 'cover';
  const shape = frame.width / frame.height;
  return Math.abs(aspect - shape) / shape <= TOLERANCE ? 'cover' : 'contain';
}
