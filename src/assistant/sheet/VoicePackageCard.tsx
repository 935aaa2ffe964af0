/*
 * Offers the voice package on a card that follows languageSupport. Each notice from there makes
 * React call current(), which asks voicePackage for its status and hands back the former object if
 * the content is the same. From that status the card shows progress, a download button with the
 * last error, or that all is there. A download is told how much room a running assistant download
 * still needs.
 */
import { useSyncExternalStore } from 'react';
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { DownloadProgress } from '@/core/downloads/DownloadProgress';
import { describeDownloadError, formatDownloadBytes } from '@/core/downloads/downloadTexts';
import { Button } from '@/core/ui/Button';
import { Card } from '@/core/ui/Card';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { languageSupport } from '@/hearing/support/languageSupport';
import { voicePackage, type VoicePackageStatus } from '@/hearing/support/voicePackage';

import { ASSISTANT_MODELS, MODEL_CONFIGS } from '../assistantModels';
import { modelStore, statusOf } from '../modelState';
import { assistantSheetTexts } from './assistantSheetTexts';

/**
 * The last status given out, with its text for comparing. It lives outside the component because
 * React asks for snapshots between renders too.
 */
let told = { text: '', status: null as VoicePackageStatus | null };

/** The same object until something has changed. */
function current(): VoicePackageStatus {
  const status = voicePackage.status();
  const text = JSON.stringify(status);
  // useSyncExternalStore compares snapshots by identity. A fresh object each time would look like
  // a change without end, and React would render again and again.
  if (text !== told.text || !told.status) told = { text, status };
  return told.status!;
}

/** The room that an assistant still needs which is on its way. */
function reservedBytes(): number {
  const arriving = ASSISTANT_MODELS.find((model) => statusOf(model) === 'downloading');
  // With 2000 bytes at progress 0.4, 1200 are still to come and stay reserved.
  return arriving
    ? MODEL_CONFIGS[arriving].file.bytes * (1 - modelStore.state.downloadProgress)
    : 0;
}

/** Asks an assistant something without a signal: it has to hear the question too. */
export function VoicePackageCard() {
  const t = useTexts(assistantSheetTexts);
  const status = useSyncExternalStore(languageSupport.subscribe, current);
  // A status without progress counts as 0, which keeps the percentage from becoming NaN.
  const { offered, checking, bytes, languages, downloading, paused, progress = 0, error } = status;
  // Nothing is drawn while the check goes on, so no offer flashes up that the result would take
  // back.
  if (!offered || checking) return null;
  const percent = Math.round(100 * progress);
  const label = t(paused ? 'assistant.paused_at' : 'assistant.downloading_percent', { percent });
  // Paused counts as under way: the progress stays in view with its way to resume, and the
  // download button stays hidden.
  const isUnderWay = downloading || paused;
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
          paused={paused}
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
