import { StyleSheet } from 'react-native';

import { space } from '@/core/ui/scale';

import type { PictureTranslationState } from '../pictureState.types';
import { DrawnPhoto } from './DrawnPhoto';
import { usePhotoHeight } from './usePhotoHeight';

type Props = {
  state: PictureTranslationState;
  /** It fills its column. */
  isWide?: boolean;
};

/** The photo of a run under way. The translations appear on it as they are finished. */
export function StreamedPhoto({ state, isWide = false }: Props) {
  const height = usePhotoHeight();
  // Taken apart, so that nothing is laid out anew with each word that is written.
  const {
    streamingImageUri: imageUri,
    streamingImageWidth: imageWidth,
    streamingImageHeight: imageHeight,
    streamingHasBoundingBoxes: isPositioned,
    streamingTextBoxes: textBoxes,
    streamingBlocks: textBlocks,
    runLanguages,
  } = state;
  const sourceLanguage = runLanguages?.source ?? 'auto';
  const targetLanguage = runLanguages?.target ?? '';
  if (!imageUri) return null;
  const photo =
    isPositioned && textBlocks?.length && imageWidth && imageHeight
      ? {
          imageUri,
          imageWidth,
          imageHeight,
          textBlocks,
          textBoxes,
          sourceLanguage,
          targetLanguage,
        }
      : null;
  return (
    <DrawnPhoto
      uri={imageUri}
      photo={photo}
      style={isWide ? styles.column : [styles.box, { height }]}
    />
  );
}

const styles = StyleSheet.create({
  box: { marginBottom: space.m },
  column: { flex: 1 },
});
