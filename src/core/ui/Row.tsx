import type { ReactNode } from 'react';
import { ActivityIndicator, Pressable, StyleSheet, View } from 'react-native';

import { Beside } from './Beside';
import { Icon, type IconName } from './Icon';
import { space } from './scale';
import { Switch } from './Switch';
import { Text } from './Text';
import type { ColorName } from './themeColors';
import { useColors } from './useColors';

export type RowProps = {
  title: string;
  /** A second line. */
  text?: string;
  /** How much of the second line is shown, where it may be long. */
  textLines?: number;
  /** A last line with a mark of its own. */
  note?: { text: string; icon?: IconName; color?: ColorName };
  icon?: IconName;
  /** In place of the icon: a picture, a number. */
  leading?: ReactNode;
  /** Stands at the row's end. */
  value?: string | number;
  onPress?: () => void;
  /** An arrow at the end: a press opens something. */
  opens?: boolean;
  /** Given, the row is something that is on or off. */
  checked?: boolean;
  /** "radio" where only one of a group can be on. */
  role?: 'switch' | 'radio';
  /** It deletes, and can't be undone. */
  danger?: boolean;
  busy?: boolean;
  disabled?: boolean;
  testID?: string;
};

/** One line of a `RowGroup`: a fact, an action, a setting, a choice or the way to another screen. */
export function Row({ onPress, role = 'switch', testID, ...row }: RowProps) {
  const { title, value, checked, busy = false, disabled = false } = row;
  const { colors } = useColors();
  const content = <RowContent role={role} {...row} />;
  if (!onPress)
    return (
      <View accessible style={styles.row} testID={testID}>
        {content}
      </View>
    );
  return (
    <Pressable
      accessibilityRole={checked === undefined ? 'button' : role}
      // All that stands on it, so that it can be pressed by saying any of it.
      accessibilityLabel={[title, row.text, row.note?.text, value].filter(Boolean).join(', ')}
      aria-checked={checked}
      aria-busy={busy}
      aria-disabled={busy || disabled}
      disabled={busy || disabled}
      onPress={onPress}
      testID={testID}
      style={({ pressed }) => [
        styles.row,
        pressed && { backgroundColor: colors.backgroundTertiary },
        disabled && !busy && styles.disabled,
      ]}
    >
      {content}
    </Pressable>
  );
}

function RowContent({ title, text, textLines, note, icon, leading, value, ...row }: RowProps) {
  const { opens, checked, role, danger, busy } = row;
  const { colors } = useColors();
  const ink = danger ? 'errorText' : 'primary';
  return (
    <>
      {leading}
      {icon && (
        <View
          style={[
            styles.mark,
            { backgroundColor: danger ? colors.errorBackground : colors.primaryLight },
          ]}
        >
          <Icon name={icon} size={20} color={ink} />
        </View>
      )}
      <Beside
        style={styles.line}
        words={
          <>
            <Text weight={text ? 'medium' : 'regular'} color={danger ? ink : 'text'}>
              {title}
            </Text>
            {!!text && (
              <Text size="small" color="textSecondary" numberOfLines={textLines}>
                {text}
              </Text>
            )}
            {note && (
              <View style={styles.note}>
                {note.icon && (
                  <Icon name={note.icon} size={14} color={note.color ?? 'textSecondary'} />
                )}
                <Text size="caption" color={note.color ?? 'textSecondary'} style={styles.noteText}>
                  {note.text}
                </Text>
              </View>
            )}
          </>
        }
      >
        {value !== undefined && !busy && (
          <Text color="textSecondary" numberOfLines={1}>
            {value}
          </Text>
        )}
      </Beside>
      {busy && <ActivityIndicator color={colors.primary} />}
      {checked !== undefined && role === 'switch' && <Switch on={checked} />}
      {checked && role === 'radio' && <Icon name="check" size={20} color="primary" />}
      {opens && <Icon name="chevron-forward" size={18} color="textMuted" />}
    </>
  );
}

const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    minHeight: 56,
    paddingHorizontal: space.l,
    paddingVertical: space.s + 2,
  },
  disabled: { opacity: 0.45 },
  mark: {
    width: 36,
    height: 36,
    borderRadius: 10,
    alignItems: 'center',
    justifyContent: 'center',
  },
  line: { flex: 1 },
  note: { flexDirection: 'row', alignItems: 'center', gap: space.xs, marginTop: 2 },
  noteText: { flexShrink: 1 },
});
