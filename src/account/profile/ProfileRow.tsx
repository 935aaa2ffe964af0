/*
 * Lays out an icon, a label and an optional value in one line. The content is built once and put
 * into one of two shells, a plain view or a button, so both look alike; `onPress` alone decides
 * which.
 */
import { ActivityIndicator, Pressable, StyleSheet, View } from 'react-native';

import { Icon, type IconName } from '@/core/ui/Icon';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

type Props = {
  icon: IconName;
  label: string;
  /**
   * Zero is shown like other values, since only undefined leaves the place empty.
   */
  value?: string | number;
  /** Makes it a button that leads on. */
  onPress?: () => void;
  /**
   * Puts a spinner in the value's place. It does not stop presses; that takes `disabled`.
   */
  busy?: boolean;
  /**
   * Counts only together with `onPress`, as the plain row does not read it.
   */
  disabled?: boolean;
  testID?: string;
};

/** One line of the profile: a fact, a setting or the way to another screen. */
export function ProfileRow({ icon, label, value, onPress, busy, disabled, testID }: Props) {
  const { colors } = useColors();
  const content = (
    <>
      <View style={[styles.mark, { backgroundColor: colors.primaryLight }]}>
        <Icon name={icon} size={18} color="primary" />
      </View>
      <Text style={styles.label}>{label}</Text>
      {busy ? (
        <ActivityIndicator color={colors.primary} />
      ) : (
        value !== undefined && (
          <Text color="textSecondary" numberOfLines={1} style={styles.value}>
            {value}
          </Text>
        )
      )}
      {onPress && <Icon name="chevron-forward" size={18} color="textMuted" />}
    </>
  );
  // `accessible` joins the parts into one element, so a screen reader takes label and value
  // together.
  if (!onPress)
    return (
      <View accessible style={styles.row} testID={testID}>
        {content}
      </View>
    );
  // A label set by hand replaces the text inside, so the value has to be put into it: "Language"
  // with "English" becomes "Language, English". It stays there while the spinner hides the value.
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={value === undefined ? label : `${label}, ${value}`}
      aria-busy={busy}
      aria-disabled={disabled}
      disabled={disabled}
      onPress={onPress}
      testID={testID}
      style={({ pressed }) => [
        styles.row,
        pressed && { backgroundColor: colors.backgroundTertiary },
      ]}
    >
      {content}
    </Pressable>
  );
}

/**
 * The label takes the free width and pushes the value to the end, where it may fill half the row
 * at most.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    minHeight: 56,
    paddingHorizontal: space.l,
    paddingVertical: space.s,
  },
  mark: {
    width: 34,
    height: 34,
    borderRadius: 10,
    alignItems: 'center',
    justifyContent: 'center',
  },
  label: { flex: 1 },
  value: { flexShrink: 1, maxWidth: '50%' },
});
