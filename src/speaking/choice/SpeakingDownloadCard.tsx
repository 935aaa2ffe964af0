/*
 * Shows the voice download as one of two cards: an offer with its size and a button, or the
 * progress with a way to cancel. The card keeps no state of its own. Its button starts the
 * download at `voiceModelManager`, and what it shows follows the `pack` that the parent passes in.
 * A failure arrives as a rejection of `downloadAll` and is told in a dialog.
 */
import { StyleSheet } from 'react-native';

import { classifyDownloadError } from '@/core/downloads/downloadError';
import { DownloadProgress } from '@/core/downloads/DownloadProgress';
import { describeDownloadError, formatDownloadBytes } from '@/core/downloads/downloadTexts';
import { useTexts } from '@/core/texts/useTexts';
import { Button } from '@/core/ui/Button';
import { Card } from '@/core/ui/Card';
import { dialog } from '@/core/ui/dialog';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import type { ModelState } from '@/models/model.types';

import { VOICE_VERSIONS } from '../voiceCatalog';
import { voiceModelManager } from '../voiceModelManager';
import { voiceChoiceTexts } from './voiceChoiceTexts';

/** The traveller may have gone on to another screen, and hears of a failure there. */
async function download(): Promise<void> {
  try {
    await voiceModelManager.downloadAll();
  } catch (error) {
    console.warn('[VoiceChoice] Download failed:', error);
    // Comes from the texts themselves and not from `useTexts`: this runs outside a render, where
    // no hook can be called.
    const { t } = voiceChoiceTexts;
    const kind = classifyDownloadError(error);
    // An error of unknown kind gets the general sentence of this screen. For the others `kind` is
    // written after the spread, so it wins over one that the error may carry.
    const reason =
      kind === 'unknown'
        ? t('voice_choice.download_failed_description')
        : describeDownloadError({ ...(error as Error), kind });
    dialog.notice(t('voice_choice.download_failed'), reason);
  }
}

/** The way to the voices, as long as they aren't all on the phone. */
export function SpeakingDownloadCard({ pack }: { pack: ModelState }) {
  const t = useTexts(voiceChoiceTexts);
  // Every status but `downloading` shows the offer, so the button is there whenever no download is
  // under way.
  if (pack.status !== 'downloading')
    return (
      <Card style={styles.card}>
        <Text align="center">
          {t('voice_choice.download_required_for_tts', {
            size: formatDownloadBytes(voiceModelManager.bytes(VOICE_VERSIONS)),
          })}
        </Text>
        <Button
          wide
          icon="download"
          title={t('voice_choice.download_voice_pack')}
          onPress={() => void download()}
        />
      </Card>
    );
  // `progress` is a share of 1, so 0.426 gives 43. The label and the bar take the same rounded
  // number and can't disagree.
  const percent = Math.round(100 * pack.progress);
  const label = t('voice_choice.downloading', { percent });
  return (
    <Card style={styles.card}>
      <DownloadProgress
        label={label}
        percent={percent}
        waitsForWifi={pack.waitsForWifi}
        onCancel={() => void voiceModelManager.cancelDownload()}
      />
      <Text size="small" color="textSecondary">
        {t('voice_choice.downloading_hint')}
      </Text>
    </Card>
  );
}

const styles = StyleSheet.create({ card: { gap: space.m } });
