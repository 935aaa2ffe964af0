/*
 * Shows a photo over the whole screen, with a button to switch its translations off and on and one
 * to close. A result whose texts have no positions gets the plain photo and no switch, as there is
 * nothing to lay over it.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { IconButton } from '@/core/ui/IconButton';
import { Overlay } from '@/core/ui/Overlay';
import { space } from '@/core/ui/scale';
import type { PictureTranslationResult } from '@/translate/kept/pictureResult.types';

import { DrawnPhoto } from './DrawnPhoto';
import { overlayTexts } from './overlayTexts';
import { isPositioned } from './translatedPhoto';

type Props = { visible: boolean; onClose: () => void; result: PictureTranslationResult };

/** The photo on the whole screen, with its translations or as it was taken. */
export function FullscreenTranslationModal({ visible, onClose, result }: Props) {
  const t = useTexts(overlayTexts, commonTexts);
  // Keeps the buttons clear of a notch or a status bar, since the photo itself runs to the edges.
  const insets = useSafeAreaInsets();
  // Lives as long as this component is mounted, so closing by "visible" alone keeps the last
  // choice.
  const [showOverlay, setShowOverlay] = useState(true);
  // Names what a press will do, not what is shown now.
  const toggle = showOverlay ? 'show_original' : 'show_translation';
  return (
    <Overlay visible={visible} onClose={onClose} label={t('picture_translate.expand')}>
      <DrawnPhoto
        uri={result.imageUri}
        photo={showOverlay && isPositioned(result) ? result : null}
        style={styles.screen}
      >
        <View style={[styles.bar, { top: insets.top + space.s, end: insets.right + space.s }]}>
          {isPositioned(result) && (
            <IconButton
              kind="floating"
              icon={showOverlay ? 'eye-off' : 'eye'}
              label={t(`picture_translate.${toggle}`)}
              onPress={() => setShowOverlay(!showOverlay)}
            />
          )}
          <IconButton kind="floating" icon="close" label={t('common.close')} onPress={onClose} />
        </View>
      </DrawnPhoto>
    </Overlay>
  );
}

/**
 * Takes back the rounded corners of DrawnPhoto, which applies the caller's style after its own.
 */
const styles = StyleSheet.create({
  screen: { flex: 1, borderRadius: 0 },
  bar: { position: 'absolute', flexDirection: 'row', gap: space.s },
});
