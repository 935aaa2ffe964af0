/*
 * Offers the reading pack a photo needs and follows it while it is downloaded. The pack's state
 * comes from paddleOcrModels, so the card changes by itself between the button and the progress.
 * The button calls readWithPack whether the pack is still missing or ready, and only its icon and
 * title differ; cancelling goes to the store directly. Without a connection OfflinePackCard takes
 * over.
 */
import { StyleSheet, View } from 'react-native';

import { DownloadProgress } from '@/core/downloads/DownloadProgress';
import { describeDownloadError, formatDownloadBytes } from '@/core/downloads/downloadTexts';
import { languageName } from '@/core/languages/languageNames';
import { useTexts } from '@/core/texts/useTexts';
import { useStore } from '@/core/tools/useStore';
import { Button } from '@/core/ui/Button';
import { Card } from '@/core/ui/Card';
import { Icon } from '@/core/ui/Icon';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useNetworkState } from '@/core/ui/useNetworkState';
import { paddleOcrModels } from '@/reading/paddleOcrModels';

import type { OcrDownload } from '../pictureState.types';
import { errorTexts } from './errorTexts';
import { OfflinePackCard } from './OfflinePackCard';
import { readWithPack } from './readWithPack';

type Props = {
  download: OcrDownload;
  language: string;
  /** Its photo is on the screen already. */
  isShown: boolean;
  onType: () => void;
};

/** The download without which a photo can't be read. It is read by itself afterwards. */
export function ReadingPackCard({ download, language, isShown, onType }: Props) {
  const t = useTexts(errorTexts);
  const { online } = useNetworkState();
  const { pack, imageUri } = download;
  // Looked up by pack, so the progress or error of another pack doesn't show here.
  const { status, progress, waitsForWifi, error } = useStore(paddleOcrModels).models[pack];
  const isReady = status === 'ready';
  const missing = useStore(paddleOcrModels, () => paddleOcrModels.missingBytes([pack]));
  // When nothing is missing, the 0 gives way to the size that came with the photo, so the message
  // doesn't speak of 0 bytes. With 4e6 still missing of 9e6, it names 4e6.
  const size = formatDownloadBytes(missing || download.bytes);
  const name = languageName(language);
  // A pack that is ready needs no signal, so the card stays and offers to read again. A download
  // under way gives way to the offline card as soon as the connection goes. The hooks all stand
  // above this return, as React needs them in the same order each time.
  if (!online && !isReady)
    return (
      <OfflinePackCard
        language={name}
        size={size}
        imageUri={isShown ? undefined : imageUri}
        onType={onType}
      />
    );

  // progress is a fraction of 1: 0.456 is shown as 46.
  const percent = Math.round(100 * progress);
  return (
    <Card style={styles.card}>
      <View style={styles.message}>
        <Icon name="download" size={20} color="primary" />
        <Text style={styles.words}>
          {t('picture_translate.error.ocr_needs_download', { language: name, size })}
        </Text>
      </View>
      {status === 'downloading' ? (
        <DownloadProgress
          label={t('picture_translate.ocr_pack_downloading', { percent })}
          percent={percent}
          waitsForWifi={waitsForWifi}
          onCancel={() => void paddleOcrModels.cancel([pack])}
        />
      ) : (
        <>
          {error && (
            <Text role="alert" size="small" color="errorText">
              {describeDownloadError(error)}
            </Text>
          )}
          <Button
            wide
            icon={isReady ? 'refresh' : 'download'}
            title={
              isReady
                ? t('picture_translate.ocr_pack_read_again')
                : t('picture_translate.ocr_pack_download', { size })
            }
            onPress={() => void readWithPack()}
          />
        </>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  card: { gap: space.m },
  message: { flexDirection: 'row', gap: space.m },
  words: { flex: 1 },
});
