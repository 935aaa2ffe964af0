/*
 * Encodes a canvas as JPEG: three bytes per pixel are spread over four, since jpeg-js reads RGBA,
 * and the fourth stays at 255.
 */
import jpeg from 'jpeg-js';
import type { Canvas } from '../../invented/pictures/canvas';

const QUALITY = 86;

export function encodeJpeg({ width, height, pixels }: Canvas): Buffer {
  const data = Buffer.alloc(width * height * 4, 255);
  for (let i = 0; i < width * height; i++) {
    data[i * 4] = pixels[i * 3];
    data[i * 4 + 1] = pixels[i * 3 + 1];
    data[i * 4 + 2] = pixels[i * 3 + 2];
  }
  return jpeg.encode({ data, width, height }, QUALITY).data;
}
