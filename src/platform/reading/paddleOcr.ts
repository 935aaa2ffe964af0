import { NativeModules } from 'react-native';
import type { OrtModule } from 'paddleocr';

import { files } from '../files/files';
import type { PaddleOcr } from './paddleOcr.types';
import { LONGEST_SIDE, paddleReader } from './paddleReader';
import { photoPixels } from './photoPixels';

const address = (path: string) => (path.startsWith('/') ? `file://${encodeURI(path)}` : path);

export const paddleOcr: PaddleOcr = {
  isAvailable: () => !!NativeModules.Onnxruntime,
  ...paddleReader({
    runtime: async () => (await import('onnxruntime-react-native')) as unknown as OrtModule,
    readBytes: (path) => files.readBytes(address(path)),
    pixels: (photo) => photoPixels(address(photo), LONGEST_SIDE),
  }),
};
