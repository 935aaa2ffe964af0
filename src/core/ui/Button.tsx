import { ActivityIndicator, Pressable, StyleSheet, View } from 'react-native';

import { commonTexts } from '../texts/commonTexts';
import { useTexts } from '../texts/useTexts';

import { Icon, type IconName } from './Icon';
import { radius, space } from './scale';
import { Text } from './Text';
import type { ColorName } from './themeColors';
import { useColors } from './useColors';

type Look = { fill?: ColorName; pressed: ColorName; ink: ColorName; edge?: ColorName };

const looks = {
  primary: { fill: 'buttonPrimary', pressed: 'buttonPrimaryPressed', ink: 'buttonText' },
  secondary: {
    fill: 'cardBackground',
    pressed: 'buttonSecondaryPressed',
    ink: 'buttonTextSecondary',
    edge: 'inputBorder',
  },
  quiet: { pressed: 'backgroundTertiary', ink: 'link' },
  danger: { fill: 'danger', pressed: 'errorText', ink: 'buttonText' },
  // Ends something, but asks first.
  end: { fill: 'cardBackground', pressed: 'errorBackground', ink: 'errorText', edge: 'error' },
} satisfies Record<string, Look>;

export type ButtonProps = {
  title: string;
  /** Read out after the title, where others have the same one: "Book Now: Hotel Mundial". */
  about?: string;
  /** Read out in place of the title, where `about` doesn't do. */
  label?: string;
  onPress: () => void;
  kind?: keyof typeof looks;
  /** Somebody else's colour in place of the app's, dark enough for white words. */
  fill?: string;
  icon?: IconName;
  /** Shows that the work is under way; presses do nothing meanwhile. */
  busy?: boolean;
  disabled?: boolean;
  /** As wide as its surroundings instead of its title. */
  wide?: boolean;
  small?: boolean;
  testID?: string;
};

export function Button({
  title,
  about,
  label = title,
  onPress,
  kind = 'primary',
  fill,
  icon,
  busy = false,
  disabled = false,
  wide = false,
  small = false,
  ...rest
}: ButtonProps) {
  const t = useTexts(commonTexts);
  const { colors } = useColors();
  const look: Look = looks[kind];
  const ink = fill && '#ffffff';
  const off = disabled || busy;
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={about ? t('common.labelled', { label: title, text: about }) : label}
      aria-busy={busy}
      aria-disabled={off}
      disabled={off}
      hitSlop={small ? 4 : 0}
      onPress={onPress}
      style={({ pressed }) => [
        styles.button,
        small && styles.small,
        wide && styles.wide,
        look.edge && { borderWidth: 1, borderColor: colors[look.edge] },
        {
          backgroundColor:
            fill ?? (pressed ? colors[look.pressed] : look.fill && colors[look.fill]),
        },
        pressed && styles.pressed,
        disabled && styles.disabled,
      ]}
      {...rest}
    >
      {/* The title keeps its room under the spinner, so that nothing jumps. */}
      <View style={[styles.content, busy && styles.hidden]}>
        {icon && <Icon name={icon} size={small ? 18 : 20} color={look.ink} tint={ink} />}
        <Text
          size={small ? 'small' : 'body'}
          weight="medium"
          color={look.ink}
          lightColor={ink}
          darkColor={ink}
          align="center"
          style={styles.title}
        >
          {title}
        </Text>
      </View>
      {busy && (
        <ActivityIndicator style={StyleSheet.absoluteFill} color={ink ?? colors[look.ink]} />
      )}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  button: {
    maxWidth: '100%',
    minHeight: 52,
    paddingVertical: space.m,
    paddingHorizontal: space.xl,
    borderRadius: radius.l,
    alignItems: 'center',
    justifyContent: 'center',
    alignSelf: 'center',
  },
  small: {
    minHeight: 40,
    paddingVertical: space.s,
    paddingHorizontal: space.l,
    borderRadius: radius.m,
  },
  wide: { alignSelf: 'stretch' },
  pressed: { transform: [{ scale: 0.98 }] },
  disabled: { opacity: 0.45 },
  content: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: space.s },
  title: { flexShrink: 1 },
  hidden: { opacity: 0 },
});
