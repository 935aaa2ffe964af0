import { NativeModules } from 'react-native';
import type { OrtModule } from 'paddleocr';

/** Runs models in the ONNX format. */
export const onnxRuntime = {
  isAvailable: (): boolean => !!NativeModules.Onnxruntime,
  load: async (): Promise<OrtModule> =>
    (await import('onnxruntime-react-native')) as unknown as OrtModule,
};
