import { type ReactNode, type RefCallback, useState } from 'react';
import {
  type ScrollView,
  type StyleProp,
  StyleSheet,
  useWindowDimensions,
  View,
  type ViewStyle,
} from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { commonTexts } from '../texts/commonTexts';
import { useTexts } from '../texts/useTexts';
import { KeyboardAwareScrollView } from '@/platform/screen/keyboard';

import { Beside } from './Beside';
import { IconButton, type IconButtonProps } from './IconButton';
import { Refresh } from './refresh';
import { router } from './router';
import { readingWidth, space } from './scale';
import { Text } from './Text';
import { useColors } from './useColors';
import { useTabClearance } from './useLayout';

type Props = {
  children: ReactNode;
  title?: string;
  subtitle?: string;
  /** A back button beside the title. A function goes elsewhere than to the screen before. */
  back?: boolean | (() => void);
  /** Buttons at the end of the title row. */
  actions?: ReactNode;
  /** Off for screens that bring their own list or fill the window, such as maps. */
  scroll?: boolean;
  /** For pages that scroll to a part of theirs. */
  scroller?: RefCallback<ScrollView>;
  padded?: boolean;
  /** The widest the content gets; more than reading width for grids. */
  maxWidth?: number;
  /** Loads the content again when the traveller asks. */
  refresh?: () => Promise<unknown>;
  /** Stays at the bottom, over the content's end: the screen's main button. */
  footer?: ReactNode;
  /** Keeps the last content clear of the app's bottom tab. */
  overTab?: boolean;
  contentStyle?: StyleProp<ViewStyle>;
  testID?: string;
};

/** The frame of every page: safe areas, title, scrolling and a width that is good to read. */
export function Screen({
  children,
  title,
  subtitle,
  back = false,
  actions,
  scroll = true,
  scroller,
  padded = true,
  maxWidth = readingWidth,
  refresh,
  footer,
  overTab = true,
  contentStyle,
  testID,
}: Props) {
  const { colors } = useColors();
  const insets = useSafeAreaInsets();
  const tabClearance = useTabClearance(0);
  const [scrolled, setScrolled] = useState(false);
  const hasHeader = !!(title || back || actions);
  // Between so many buttons, a word such as "Conversation" would break.
  const isCramped = useWindowDimensions().width < 360 && !!actions;
  const bottom = overTab ? tabClearance : insets.bottom;
  const column = [styles.column, { maxWidth: maxWidth + 2 * space.l }, padded && styles.padded];
  const titles = (
    <>
      {!!title && (
        <Text
          heading
          size={back ? (isCramped ? 'body' : 'title') : 'large'}
          weight="bold"
          numberOfLines={2}
          // Beside buttons, it keeps its lines with large letters, too.
          maxFontSizeMultiplier={back || actions ? 1.3 : undefined}
        >
          {title}
        </Text>
      )}
      {!!subtitle && (
        <Text size="small" color="textSecondary" numberOfLines={1}>
          {subtitle}
        </Text>
      )}
    </>
  );
  return (
    <View style={[styles.screen, { backgroundColor: colors.background }]} testID={testID}>
      <View
        style={[
          { paddingTop: insets.top },
          hasHeader && styles.header,
          { borderBottomColor: scrolled ? colors.separator : 'transparent' },
        ]}
      >
        {hasHeader && (
          <View
            style={[
              styles.column,
              styles.bar,
              !back && styles.tall,
              { maxWidth: maxWidth + 2 * space.l },
            ]}
          >
            {back && <BackButton onPress={back} />}
            {back ? (
              <>
                <View style={styles.titles}>{titles}</View>
                {actions}
              </>
            ) : (
              <Beside words={titles} style={styles.alone}>
                {actions && <View style={styles.actions}>{actions}</View>}
              </Beside>
            )}
          </View>
        )}
      </View>
      {scroll ? (
        <KeyboardAwareScrollView
          ref={scroller}
          style={styles.screen}
          contentContainerStyle={[
            column,
            { paddingTop: space.m, paddingBottom: footer ? space.l : bottom + space.xl },
            contentStyle,
          ]}
          keyboardShouldPersistTaps="handled"
          onScroll={({ nativeEvent }) => setScrolled(nativeEvent.contentOffset.y > 4)}
          scrollEventThrottle={64}
          refreshControl={refresh && <Refresh run={refresh} />}
        >
          {children}
        </KeyboardAwareScrollView>
      ) : (
        <View style={[styles.screen, column, contentStyle]}>{children}</View>
      )}
      {footer && (
        <View
          style={[
            styles.footer,
            { borderTopColor: colors.separator, paddingBottom: bottom + space.m },
          ]}
        >
          <View style={[styles.column, styles.padded, { maxWidth: maxWidth + 2 * space.l }]}>
            {footer}
          </View>
        </View>
      )}
    </View>
  );
}

/** Goes to the screen before, or to the start when a link opened this one. */
export function BackButton({
  onPress = true,
  kind,
}: {
  onPress?: true | (() => void);
  kind?: IconButtonProps['kind'];
}) {
  const t = useTexts(commonTexts);
  const goBack = () => router.backOr('/');
  return (
    <IconButton
      icon="chevron-back"
      label={t('common.back')}
      kind={kind}
      size={28}
      onPress={onPress === true ? goBack : onPress}
    />
  );
}

const styles = StyleSheet.create({
  screen: { flex: 1 },
  header: { borderBottomWidth: StyleSheet.hairlineWidth },
  column: { width: '100%', alignSelf: 'center' },
  padded: { paddingHorizontal: space.l },
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    minHeight: 56,
    paddingVertical: space.xs,
    paddingHorizontal: space.s,
  },
  tall: { paddingTop: space.l, paddingBottom: space.xs },
  titles: { flex: 1, minWidth: 0 },
  alone: { flex: 1, paddingStart: space.s, columnGap: space.xs },
  actions: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  footer: { paddingTop: space.m, borderTopWidth: StyleSheet.hairlineWidth },
});
