import { useOnLeaving } from '@/core/ui/useOnLeaving';
import { isMicrophoneAsked } from './askForMicrophone';

/**
 * Nothing listens on after its screen was left or covered, or the app is no longer in front. Android
 * puts the app behind its question about the microphone: nobody has left then.
 */
export function useStopListeningOnBlur(stop: () => void): void {
  useOnLeaving((what) => {
    if (what === 'screen' || !isMicrophoneAsked()) stop();
  });
}
