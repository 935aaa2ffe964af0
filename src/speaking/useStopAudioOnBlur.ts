import { useOnLeaving } from '@/core/ui/useOnLeaving';
import { ttsProvider } from './ttsProvider';

/** Nothing speaks on after its screen was left or covered, or the app is no longer in front. */
export function useStopAudioOnBlur(stop: () => Promise<void> = ttsProvider.stop): void {
  useOnLeaving(
    () => void stop().catch((error) => console.warn('[useStopAudioOnBlur] Stop error:', error)),
  );
}
