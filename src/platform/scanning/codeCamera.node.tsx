import { View } from 'react-native';

import type { CameraPermission, CodeCameraProps } from './codeCamera.types';

export const useCameraPermission = (): CameraPermission => ({
  isGranted: true,
  ask: () => undefined,
});

/** A test hands it a code with `fireEvent(camera, 'code', text)`. */
export const CodeCamera = (_: CodeCameraProps) => <View testID="code-camera" />;
