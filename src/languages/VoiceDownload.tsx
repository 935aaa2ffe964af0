/*
 * Shows one of several views for a language's offline voice: a placeholder while checking, a plain
 * sentence where nothing can be done, a progress bar, or a download button. The early returns run
 * in that order, so the button at the end is left for voices that can be fetched now, including
 * those whose last try failed. Starting and resuming use the same `download` call, while pausing
 * and cancelling go to the speech models by the language's own voice ids.
 */
import { StyleSheet, View } from 'react-native';

import { DownloadProgress } from '@/core/downloads/DownloadProgress';
import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { describeDownloadError, formatDownloadBytes } from '@/core/downloads/downloadTexts';
import { Button } from '@/core/ui/Button';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';

import { languageLabel } from '@/core/languages/languageCatalog';
import { offlineVoiceQuality } from '@/hearing/capability/offlineVoiceQuality';
import { speechModels } from '@/hearing/models/speechModels';
import { ownVoiceIds } from './coverage';
import { languageSupport } from './languageSupport';
import { useLanguageNeeds } from './useLanguageNeeds';
import { speechOfflineTexts } from '@/hearing/speechOfflineTexts';

/**
 * Missing progress counts as 0, and anything above 1 is held at 100, so 1.02 doesn't show as 102
 * percent.
 */
const percentOf = (progress = 0) => Math.round(100 * Math.min(1, progress));

/** Whether speech in a language works without a network, and the download that makes it so. */
export function VoiceDownload({ language }: { language: string }) {
  const t = useTexts(speechOfflineTexts, commonTexts);
  const needs = useLanguageNeeds([language]);
  const voice = needs.languages[0]?.voice;
  const named = { language: languageLabel(language) };
  const download = () => void languageSupport.download([language], ['voice']);
  if (!voice || needs.checking) return <Text color="textSecondary">…</Text>;
  if (voice.state === 'builtin' || voice.state === 'ready')
    return <Text>{t('speechOffline.here', named)}</Text>;
  if (voice.state === 'unsupported') return <Text>{t('speechOffline.never', named)}</Text>;
  // A pending system voice has no progress to show and no button, only a sentence.
  if (voice.state === 'system' && voice.pending)
    return <Text>{t('speechOffline.download_pending')}</Text>;

  // `paused` is the progress at which the download stopped, not a flag. It may be 0, hence the
  // comparison with undefined below; a truth test would show the download button instead of the
  // paused bar.
  const pausedAt = voice.state === 'needed' ? voice.paused : undefined;
  // A download that is running again wins over a remembered pause.
  const isPaused = pausedAt !== undefined && !needs.downloading;
  if (isPaused || needs.downloading) {
    const percent = percentOf(isPaused ? pausedAt : needs.progress);
    // While the rounded percent is still 0, as at 0.004, the label says that the download is being
    // prepared. A paused one names its percent even at 0.
    const label = isPaused
      ? t('speechOffline.paused', { percent })
      : percent
        ? t('speechOffline.save_progress', { percent })
        : t('speechOffline.banner_preparing_title', named);
    return (
      <DownloadProgress
        label={label}
        percent={percent}
        paused={isPaused}
        waitsForWifi={voice.state === 'downloading' && voice.waitsForWifi}
        onPause={() => void speechModels.pause(ownVoiceIds(language))}
        onResume={download}
        onCancel={() => void speechModels.cancel(ownVoiceIds(language))}
      />
    );
  }

  // A size of 0 gives the button its plain title, without a number of bytes.
  const size = needs.bytes.voice;
  const rough = offlineVoiceQuality(language) === 'rough';
  return (
    <View style={styles.block}>
      <Text>
        {t('speechOffline.banner_download_body')}
        {rough && ` ${t('speechOffline.save_voice_rough')}`}
      </Text>
      {voice.state === 'error' && (
        <Text role="alert" color="errorText">
          {describeDownloadError(voice.error)}
        </Text>
      )}
      <Button
        wide
        icon="download"
        title={
          size > 0
            ? t('speechOffline.download_button', { size: formatDownloadBytes(size) })
            : t('common.download')
        }
        onPress={download}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  block: { gap: space.m },
});
