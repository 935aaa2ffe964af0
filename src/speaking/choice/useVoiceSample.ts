import { useState } from 'react';

import { latest } from '@/core/tools/latest';
import { dialog } from '@/core/ui/dialog';

import { ttsProvider } from '../ttsProvider';
import { useStopAudioOnBlur } from '../useStopAudioOnBlur';
import { getSampleText, type CatalogVoice } from '../voiceCatalog';
import { voiceChoiceTexts } from './voiceChoiceTexts';

const { t } = voiceChoiceTexts;

/** Lets one voice after another introduce itself. */
export function useVoiceSample() {
  const [playing, setPlaying] = useState<string | null>(null);
  const [samples] = useState(() => latest());

  function stop(): Promise<void> {
    samples.cancel();
    setPlaying(null);
    return ttsProvider.stop();
  }
  useStopAudioOnBlur(stop);

  async function play(voice: CatalogVoice): Promise<void> {
    const isCurrent = samples.begin();
    const { id: voiceId, language } = voice;
    setPlaying(voiceId);
    try {
      await ttsProvider.speak(getSampleText(voice), { voiceId, language, backend: 'kokoro' });
    } catch (error) {
      console.warn('[VoiceChoice] Failed to play voice:', error);
      if (isCurrent())
        dialog.notice(
          t('voice_choice.playback_failed'),
          t('voice_choice.playback_failed_description'),
        );
    }
    if (isCurrent()) setPlaying(null);
  }

  return { playing, play, stop };
}
