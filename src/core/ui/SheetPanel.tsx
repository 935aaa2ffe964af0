import { type ReactNode, use, useEffect, useEffectEvent, useState } from 'react';
import { Keyboard, ScrollView, StyleSheet, View } from 'react-native';
import { GestureDetector, GestureHandlerRootView } from 'react-native-gesture-handler';
import Animated, { interpolate, useAnimatedStyle } from 'react-native-reanimated';

import { commonTexts } from '../texts/commonTexts';
import { useTexts } from '../texts/useTexts';
import { clock } from '@/platform/clock/clock';
import { KeyboardAvoidingView } from '@/platform/screen/keyboard';

import { Backdrop } from './Backdrop';
import { IconButton } from './IconButton';
import { Overlay } from './Overlay';
import { DOUBLE_TAP_MS } from './pushOnce';
import { readingWidth, space } from './scale';
import { Text } from './Text';
import { useColors } from './useColors';
import { SheetsBeside } from './sheetsBeside';
import { useFoldSplit, useSheetBottomPadding } from './useLayout';
import { useReduceMotion } from './useReduceMotion';
import { useSheetScroll } from './useSheetScroll';
import { useSwipeDownDismiss } from './useSwipeDownDismiss';

export type SheetProps = {
  visible: boolean;
  /** Only asks: the sheet is open as long as `visible` says so. */
  onClose: () => void;
  children: ReactNode;
  /** A title row with a button that closes. */
  title?: string;
  /** Read out when it opens, where no title row says what it is. */
  label?: string;
  variant?: 'sheet' | 'fullscreen';
  maxHeight?: number;
  /** What it is about stays in sight behind it. */
  dimsLightly?: boolean;
  /** Off for content that brings its own list. */
  scroll?: boolean;
  padded?: boolean;
  /** Buttons that stay in sight while what stands above them scrolls. */
  footer?: ReactNode;
  testID?: string;
};

/** An open sheet. It comes with the libraries for gestures and animation, so it loads when needed. */
export function SheetPanel({
  visible,
  onClose,
  children,
  title,
  label = title,
  variant = 'sheet',
  maxHeight,
  dimsLightly = false,
  scroll = true,
  padded = true,
  footer,
  testID,
}: SheetProps) {
  const { colors } = useColors();
  const t = useTexts(commonTexts);
  const { isSplit, paneWidth, height } = useFoldSplit();
  const isBeside = use(SheetsBeside) && isSplit;
  const still = useReduceMotion();
  const paddingBottom = useSheetBottomPadding(20);
  const swipe = useSwipeDownDismiss(onClose);
  const { takesDrags, scrollProps } = useSheetScroll();
  const swipesAnywhere = scroll && !takesDrags;
  const close = () => {
    if (visible) onClose();
  };
  const [openedAt] = useState(() => clock.running());
  /** The second of two quick taps was meant for what opened the sheet. */
  const closeByTap = () => {
    if (clock.running() - openedAt >= DOUBLE_TAP_MS) close();
  };
  const slide = useEffectEvent((open: boolean) => {
    if (open) return swipe.slideIn(still);
    Keyboard.dismiss();
    swipe.slideOut(still);
  });
  useEffect(() => slide(visible), [visible]);
  const shade = useAnimatedStyle(() => ({
    opacity: interpolate(swipe.y.get(), [0, height], [1, 0]),
  }));
  const full = variant === 'fullscreen';
  const darkness = dimsLightly || isBeside ? 0.15 : full ? 0.3 : 0.5;
  return (
    <Overlay animationType="none" onClose={close} label={label}>
      {/* A modal is its own native window, so it needs its own gesture root. */}
      <GestureHandlerRootView style={styles.fill}>
        {/* On its way out it takes no second press. On the gesture root, phones don't heed that. */}
        <KeyboardAvoidingView
          behavior="padding"
          style={[styles.fill, styles.foot, !visible && styles.closing]}
        >
          <Animated.View
            style={[
              StyleSheet.absoluteFill,
              { backgroundColor: `rgba(0, 0, 0, ${darkness})` },
              shade,
            ]}
          >
            <Backdrop testID="bottom-sheet-backdrop" onPress={closeByTap} />
          </Animated.View>
          <GestureDetector gesture={swipe.gesture(swipesAnywhere)}>
            <Animated.View
              testID={testID}
              // Takes the focus when it opens. Its first link may stand far below its title.
              tabIndex={-1}
              style={[
                styles.panel,
                { backgroundColor: colors.cardBackground, paddingBottom },
                full && styles.full,
                isBeside && [styles.beside, { width: paneWidth }],
                maxHeight !== undefined && { maxHeight, minHeight: undefined },
                swipe.style,
              ]}
            >
              <GestureDetector gesture={swipe.gesture(!swipesAnywhere)}>
                <View>
                  <View testID="bottom-sheet-drag-handle" style={styles.handleArea}>
                    <View style={[styles.handle, { backgroundColor: colors.inputBorder }]} />
                  </View>
                  {!!title && (
                    <View style={styles.titleRow}>
                      <Text size="title" weight="bold" heading style={styles.title}>
                        {title}
                      </Text>
                      <IconButton icon="close" label={t('common.close')} onPress={onClose} />
                    </View>
                  )}
                </View>
              </GestureDetector>
              {scroll ? (
                <ScrollView
                  {...scrollProps}
                  style={styles.scroll}
                  contentContainerStyle={padded && styles.padded}
                  keyboardShouldPersistTaps="handled"
                >
                  {children}
                </ScrollView>
              ) : (
                <View style={[styles.scroll, padded && styles.padded]}>{children}</View>
              )}
              {footer && <View style={styles.footer}>{footer}</View>}
            </Animated.View>
          </GestureDetector>
        </KeyboardAvoidingView>
      </GestureHandlerRootView>
    </Overlay>
  );
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  closing: { pointerEvents: 'none' },
  foot: { justifyContent: 'flex-end' },
  panel: {
    width: '100%',
    maxWidth: readingWidth,
    alignSelf: 'center',
    maxHeight: '90%',
    outlineStyle: 'none' as 'solid',
    borderTopStartRadius: 20,
    borderTopEndRadius: 20,
    boxShadow: '0px -4px 24px rgba(0, 0, 0, 0.15)',
  },
  beside: { maxWidth: '100%', alignSelf: 'flex-end' },
  full: { maxHeight: '95%', minHeight: '60%' },
  handleArea: { alignItems: 'center', paddingTop: 12, paddingBottom: 8 },
  handle: { width: 36, height: 4, borderRadius: 2 },
  titleRow: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingStart: space.xl,
    paddingEnd: space.m,
  },
  title: { flex: 1 },
  scroll: { flexShrink: 1 },
  padded: { paddingHorizontal: space.xl, paddingTop: space.s, paddingBottom: space.s },
  footer: {
    gap: space.m,
    paddingHorizontal: space.xl,
    paddingTop: space.xs,
    paddingBottom: space.s,
  },
});
