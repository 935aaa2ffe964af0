/*
 * Fits a photo into whatever box the caller's style gives it, and draws the translations in a view
 * of the same measured size, so that both work from the same area.
 */
import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

import { radius } from '@/core/ui/scale';
import { Picture } from '@/platform/pictures/pictures';

import { TranslationOverlay } from './TranslationOverlay';
import type { TranslatedPhoto } from './translatedPhoto';
import { useSize } from './useSize';

type Props = {
  uri: string;
  /** Given, its translations are drawn over the photo. */
  photo?: TranslatedPhoto | null;
  onPressBlock?: (index: number) => void;
  style?: StyleProp<ViewStyle>;
  children?: ReactNode;
};

/** A photo as large as it fits, with its translations exactly over it. */
export function DrawnPhoto({ uri, photo, onPressBlock, style, children }: Props) {
  // The photo appears at once, but the translations wait until the box has been measured.
  const { size, onLayout } = useSize();
  return (
    <View onLayout={onLayout} style={[styles.box, style]}>
      <Picture uri={uri} alt="" contentFit="contain" style={styles.photo} />
      {photo && size && (
        <TranslationOverlay photo={photo} view={size} onPressBlock={onPressBlock} />
      )}
      {children}
    </View>
  );
}

/**
 * The black shows at the edges where the photo does not fill the box.
 */
const styles = StyleSheet.create({
  box: { overflow: 'hidden', borderRadius: radius.l, backgroundColor: '#000000' },
  photo: { ...StyleSheet.absoluteFill, backgroundColor: 'transparent' },
});
