import type { NormalizedBox } from '@/reading/photoText.types';

/** In points of the view that shows the photo. */
export interface PixelBox {
  left: number;
  top: number;
  width: number;
  height: number;
}

/** Where the whole photo lands in a view that shows it as large as it fits. */
export interface ContainedRect {
  offsetX: number;
  offsetY: number;
  width: number;
  height: number;
}

export function containRect(
  imageWidth: number,
  imageHeight: number,
  containerWidth: number,
  containerHeight: number,
): ContainedRect {
  if (imageWidth <= 0 || imageHeight <= 0)
    return { offsetX: 0, offsetY: 0, width: containerWidth, height: containerHeight };
  const scale = Math.min(containerWidth / imageWidth, containerHeight / imageHeight);
  const [width, height] = [imageWidth * scale, imageHeight * scale];
  return {
    offsetX: (containerWidth - width) / 2,
    offsetY: (containerHeight - height) / 2,
    width,
    height,
  };
}

export const boxToPixels = (box: NormalizedBox, rect: ContainedRect): PixelBox => ({
  left: rect.offsetX + box.x * rect.width,
  top: rect.offsetY + box.y * rect.height,
  width: box.width * rect.width,
  height: box.height * rect.height,
});
