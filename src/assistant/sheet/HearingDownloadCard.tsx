/*
 * Offers the speech models as one package, so that a question can also be heard without a network.
 * It starts the speech models' store on mount, and voicePackage sums up their states into one
 * status, from which the card picks progress, a download button or just the news that all is
 * there. Before a download begins, the room that a running assistant download still needs is
 * worked out and passed along.
 */
import { useEffect } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { DownloadProgress } from '@/core/downloads/DownloadProgress';
import { describeDownloadError, formatDownloadBytes } from '@/core/downloads/downloadTexts';
import { useStore } from '@/core/tools/useStore';
import { Button } from '@/core/ui/Button';
import { Card } from '@/core/ui/Card';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { speechModels } from '@/hearing/models/speechModels';
import { voicePackage } from '@/languages/voicePackage';

import { ASSISTANT_MODELS, MODEL_CONFIGS } from '../assistantModels';
import { modelStore, statusOf } from '../modelState';
import { assistantSheetTexts } from './assistantSheetTexts';

/** The room that an assistant still needs which is on its way. */
function reservedBytes(): number {
  // Takes the first model that is downloading, because the store keeps a single progress for
  // whichever one runs.
  const arriving = ASSISTANT_MODELS.find((model) => statusOf(model) === 'downloading');
  // A file of 1000 bytes at progress 0.25 still reserves 750. With nothing on its way, nothing is
  // held back.
  return arriving
    ? MODEL_CONFIGS[arriving].file.bytes * (1 - modelStore.state.downloadProgress)
    : 0;
}

/** Asks an assistant something without a signal: it has to hear the question too. */
export function HearingDownloadCard() {
  const t = useTexts(assistantSheetTexts);
  const { loaded, models } = useStore(speechModels.store);
  // The void makes the effect return undefined, as React would take a returned promise for a
  // clean-up function.
  useEffect(() => void speechModels.initialize(), []);
  const whole = voicePackage.status(models);
  const { offered, bytes, languages, status, progress, waitsForWifi, error } = whole;
  // Stands below the hooks, which have to run in the same order on each render.
  if (!offered || !loaded) return null;
  const percent = Math.round(100 * progress);
  const isPaused = status === 'paused';
  const label = t(isPaused ? 'assistant.paused_at' : 'assistant.downloading_percent', { percent });
  const isUnderWay = status === 'downloading' || isPaused;
  // Serves the button and resuming alike. The reserve is read at the press, so it fits the
  // progress of that moment and not that of the last render.
  const download = () => void voicePackage.download({ reserveBytes: reservedBytes() });
  return (
    <Card style={styles.card}>
      <View>
        <Text weight="medium">{t('assistant.voice_title')}</Text>
        <Text size="small" color="textSecondary">
          {isUnderWay || bytes
            ? t('assistant.voice_all_sub', { count: languages })
            : t('assistant.voice_ready')}
        </Text>
      </View>
      {isUnderWay ? (
        <DownloadProgress
          label={label}
          percent={percent}
          paused={isPaused}
          waitsForWifi={waitsForWifi}
          onPause={() => void voicePackage.pause()}
          onResume={download}
          onCancel={() => void voicePackage.cancel()}
        />
      ) : (
        bytes > 0 && (
          <>
            {error && (
              <Text role="alert" size="small" color="errorText">
                {describeDownloadError(error)}
              </Text>
            )}
            <Button
              wide
              icon="mic"
              kind="secondary"
              title={t('assistant.voice_download', { size: formatDownloadBytes(bytes) })}
              onPress={download}
            />
          </>
        )
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: space.m },
});
