import { files } from '../files/files';
import { onnxRuntime } from './onnxRuntime';
import type { PaddleOcr } from './paddleOcr.types';
import { LONGEST_SIDE, paddleReader } from './paddleReader';
import { photoPixels } from './photoPixels';

const address = (path: string) => (path.startsWith('/') ? `file://${encodeURI(path)}` : path);

export const paddleOcr: PaddleOcr = {
  isAvailable: onnxRuntime.isAvailable,
  ...paddleReader({
    runtime: onnxRuntime.load,
    readBytes: (path) => files.readBytes(address(path)),
    pixels: (photo) => photoPixels(address(photo), LONGEST_SIDE),
  }),
};
