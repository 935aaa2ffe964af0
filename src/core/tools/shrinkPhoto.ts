import { files } from '@/platform/files/files';
import { photos } from '@/platform/pictures/photos';

interface Shrinking {
  /** In pixels: the longer side becomes no longer than this. */
  longEdge: number;
  /** 0 to 1. */
  quality?: number;
  /** As far as they are known: it saves a pass. */
  width?: number;
  height?: number;
}

const longSide = ({ width, height }: { width: number; height: number }, edge: number) =>
  width >= height ? { width: edge } : { height: edge };

/**
 * Writes the photo as a JPEG of a size that can be sent: in its proportions, and never larger than it
 * was. The new file belongs to the caller; the photo itself stays.
 */
export async function shrinkPhoto(
  from: string,
  { longEdge, quality = 0.8, width = 0, height = 0 }: Shrinking,
): Promise<{ uri: string; width: number; height: number }> {
  const isLarge = width && height && Math.max(width, height) > longEdge;
  const resize = isLarge ? longSide({ width, height }, longEdge) : undefined;
  const result = await photos.toJpeg({ from, resize, quality });
  if (Math.max(result.width, result.height) <= longEdge + 1) return result;
  // The phone had reported another size, or none.
  try {
    return await photos.toJpeg({ from, resize: longSide(result, longEdge), quality });
  } finally {
    await files.remove(result.uri).catch(() => undefined);
  }
}
