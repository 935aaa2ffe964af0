/*
 * Turns a photo's texts into boxes laid over its view. The places of the translations and of the
 * unclear spots are worked out anew on each render from the photo and the size of the view, and
 * the boxes only draw them. Presses are handed up as the index of the text block.
 */
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { PhysicalLayout } from '@/core/ui/PhysicalLayout';

import { readableTextColor } from './boxColors';
import { overlayTexts } from './overlayTexts';
import { TranslatedBox } from './TranslatedBox';
import {
  placeOutlines,
  placeTranslations,
  type Size,
  type TranslatedPhoto,
} from './translatedPhoto';

type Props = {
  photo: TranslatedPhoto;
  /** In which the photo stands, as large as it fits. */
  view: Size;
  /** Given, each translation can be pressed. */
  onPressBlock?: (index: number) => void;
};

/** The translations on a photo, each where its text is printed. It lies exactly over the photo's view. */
export function TranslationOverlay({ photo, view, onPressBlock }: Props) {
  const t = useTexts(overlayTexts);
  // Each place carries the index of its block, since not all blocks need to have been placed. It
  // must be used for the lookup and the key, not the position in this list.
  const placed = placeTranslations(photo, view);
  // Outlines carry no index and are matched to unclearBlocks by position, so there must be one for
  // each block, in the same order.
  const outlines = placeOutlines(photo, view);
  return (
    <PhysicalLayout style={[styles.overlay, !onPressBlock && styles.untouchable]}>
      {outlines.map(({ left, ...box }, i) => (
        <View
          key={i}
          accessible
          accessibilityRole="image"
          accessibilityLabel={t('picture_translate.too_unclear')}
          style={[
            styles.unclear,
            {
              ...box,
              start: left,
              borderColor: `${readableTextColor(photo.unclearBlocks![i].background ?? '#808080')}99`,
            },
          ]}
        />
      ))}
      {placed.map(({ index, ...box }) => (
        <TranslatedBox
          key={index}
          {...box}
          block={photo.textBlocks[index]}
          language={photo.targetLanguage}
          width={view.width}
          onPress={onPressBlock && (() => onPressBlock(index))}
        />
      ))}
    </PhysicalLayout>
  );
}

/**
 * With box-none, touches between the boxes go through to the photo. Without a press handler the
 * later style wins, and the boxes let touches through too.
 */
const styles = StyleSheet.create({
  overlay: { ...StyleSheet.absoluteFill, pointerEvents: 'box-none' },
  untouchable: { pointerEvents: 'none' },
  unclear: {
    position: 'absolute',
    borderWidth: 1.5,
    borderStyle: 'dashed',
    borderRadius: 4,
    pointerEvents: 'none',
  },
});
