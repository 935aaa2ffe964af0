import { useEffect, useEffectEvent, useState } from 'react';

import { browserPhone } from '../browser/browserPhone';
import type { CameraPermission, CodeCameraProps } from './codeCamera.types';

export function useCameraPermission(): CameraPermission {
  const [isGranted, setGranted] = useState(false);
  return { isGranted, ask: () => setGranted(true) };
}

/** Sees nothing but the codes that `phone.scan` holds before it. */
export function CodeCamera({ onCode }: CodeCameraProps) {
  const tell = useEffectEvent(onCode);
  useEffect(() => browserPhone.on('scanned', (text) => tell(text)), []);
  return null;
}
