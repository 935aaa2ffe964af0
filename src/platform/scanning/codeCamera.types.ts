export interface CameraPermission {
  isGranted: boolean;
  ask: () => void;
}

export interface CodeCameraProps {
  /** Told again and again while the camera sees the same code. */
  onCode: (text: string) => void;
}
