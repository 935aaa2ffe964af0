/*
 * Measures the width it is given and fills it with the slider, whose height follows from the
 * photo's proportions at that width. A button to expand the photo floats in the top corner, and a
 * hint stands below.
 */
import { StyleSheet, View } from 'react-native';

import { getLanguageByCode } from '@/core/languages/languageCatalog';
import { useTexts } from '@/core/texts/useTexts';
import { IconButton } from '@/core/ui/IconButton';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';

import { CompareSlider } from './CompareSlider';
import { overlayTexts } from './overlayTexts';
import { photoHeight, type TranslatedPhoto } from './translatedPhoto';
import { useSize } from './useSize';

type Props = {
  photo: TranslatedPhoto;
  onPressBlock: (index: number) => void;
  onExpand: () => void;
};

/** The photo and its translation, with a divider to drag between them. */
export function ComparedPhoto({ photo, onPressBlock, onExpand }: Props) {
  const t = useTexts(overlayTexts);
  // Nothing is measured on the first render, so the hint shows alone until the layout is reported.
  // A width of 0 is treated the same way.
  const { size, onLayout } = useSize();
  // Labels the translated side when the catalogue has no name for the language.
  const target = photo.targetLanguage;
  return (
    <View onLayout={onLayout} style={styles.area}>
      {!!size?.width && (
        <View>
          <CompareSlider
            photo={photo}
            view={{ width: size.width, height: photoHeight(photo, size.width) }}
            originalLabel={t('picture_translate.compare_original')}
            translatedLabel={getLanguageByCode(target)?.nativeName ?? target}
            label={t('picture_translate.compare_a11y')}
            onPressBlock={onPressBlock}
          />
          <View style={styles.expand}>
            <IconButton
              kind="floating"
              icon="expand"
              size={20}
              label={t('picture_translate.expand')}
              onPress={onExpand}
            />
          </View>
        </View>
      )}
      <Text size="small" color="textSecondary" align="center">
        {t('picture_translate.compare_hint')}
      </Text>
    </View>
  );
}

/**
 * The button lies beside the slider in the tree, not in it, so pressing it is no part of the drag.
 */
const styles = StyleSheet.create({
  area: { gap: space.s },
  expand: { position: 'absolute', top: space.s, end: space.s },
});
