import { useEffect, useState } from 'react';

import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { clock } from '@/platform/clock/clock';

import { videoTexts } from './videoTexts';

const two = (value: number) => String(value).padStart(2, '0');

/** Shows how long has been recorded since `begun`. */
export function StopRecording({ begun, onPress }: { begun: number; onPress: () => void }) {
  const t = useTexts(videoTexts);
  const [now, setNow] = useState(() => clock.now());
  useEffect(() => clock.every(1000, () => setNow(clock.now())), []);
  const total = Math.floor(Math.max(0, now - begun) / 1000);
  return (
    <Button
      kind="danger"
      icon="stop"
      title={`${two(Math.floor(total / 60))}:${two(total % 60)}`}
      label={t('video.stop_recording')}
      onPress={onPress}
    />
  );
}
