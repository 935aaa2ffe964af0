/*
 * Chooses what stands in the photo's place: the streamed photo during a run, the finished result
 * after it, or an invitation to take one. The first match wins, so an earlier result stays hidden
 * while a new photo is processed.
 */
import { useTexts } from '@/core/texts/useTexts';
import { EmptyState } from '@/core/ui/EmptyState';

import { PictureImagePanel } from '../overlay/PictureImagePanel';
import { StreamedPhoto } from '../overlay/StreamedPhoto';
import { pictureTexts } from './pictureTexts';
import type { PictureScreen } from './usePictureScreen';

type Props = {
  screen: PictureScreen;
  /** It has a column of its own. */
  isWide: boolean;
};

/** The photo with its translation, or what to photograph. */
export function PhotoSide({ screen, isWide }: Props) {
  const t = useTexts(pictureTexts);
  const { isProcessing, streamingImageUri, result, step } = screen.state;
  if (isProcessing && streamingImageUri)
    return <StreamedPhoto state={screen.state} isWide={isWide} />;
  if (result && !isProcessing)
    return (
      <PictureImagePanel
        result={result}
        isWide={isWide}
        speakingIndex={screen.speakingIndex}
        onListen={screen.speakRow}
        onRetake={screen.capture}
      />
    );
  // In a single column nothing is drawn here after an error without a result, or in a run that has
  // no image yet. A column of its own would be left empty, so it keeps the invitation.
  if (!isWide && (isProcessing || step === 'error')) return null;
  return (
    <EmptyState
      icon="camera"
      title={t('picture_translate.empty_title')}
      text={t('picture_translate.empty_subtitle')}
    />
  );
}
