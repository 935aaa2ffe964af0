import { useNetworkState } from '@/core/ui/useNetworkState';
import { useOfflineSpeechStatus } from '@/hearing/capability/speechCapability';

/** Whether this phone can't hear a language yet, and could fetch what that needs right now. */
export function useMissingVoice(language: string): boolean {
  const { online } = useNetworkState();
  const state = useOfflineSpeechStatus(language)?.state;
  return online && (state === 'downloadable' || state === 'pending');
}
