/*
 * Draws a labelled text input in a box, with an optional icon, a trailing element and a note
 * beneath. Focus is tracked here only to colour the box; the text itself belongs to the caller,
 * whose remaining props go straight to the input. Those are spread last, so they win over the
 * defaults set here.
 */
import { type ReactNode, type Ref, use, useState } from 'react';
import { StyleSheet, TextInput, type TextInputProps, View } from 'react-native';

import { isRightToLeft } from '@/platform/language/direction';

import { fieldBox } from './fieldBox';
import { Icon, type IconName } from './Icon';
import { KeepWindow } from './keepWindow';
import { space, textSize } from './scale';
import { Text } from './Text';
import { darkInksOnTint } from './themeColors';
import { useColors } from './useColors';

type Props = TextInputProps & {
  /**
   * Also the input's accessible name, so it is needed even when `labelHidden` keeps it off the
   * screen.
   */
  label: string;
  /** Where the surroundings already say what the field is for. */
  labelHidden?: boolean;
  /**
   * Takes the place of the hint while it is set. Null and an empty string both count as no error.
   */
  error?: string | null;
  hint?: string;
  icon?: IconName;
  /** A button inside the field, at its end. */
  trailing?: ReactNode;
  /**
   * Reaches the TextInput itself along with the other remaining props, so callers can focus it.
   */
  ref?: Ref<TextInput>;
};

/** Keeps a full stop at the end of a placeholder on its proper side. */
const RIGHT_TO_LEFT = '\u200f';

/**
 * The change, focus and blur handlers are taken out of `rest`. Left in it, they would replace the
 * wrappers below, and the focus state would no longer be kept.
 */
export function TextField({
  label,
  labelHidden = false,
  error,
  hint,
  icon,
  trailing,
  multiline,
  placeholder,
  style,
  onChangeText,
  onFocus,
  onBlur,
  ...rest
}: Props) {
  const { colors, isDarkMode } = useColors();
  const [focused, setFocused] = useState(false);
  const keepWindow = use(KeepWindow);
  // An error outranks focus: a focused field with an error keeps the error colour.
  const edge = error ? colors.error : focused ? colors.primary : colors.inputBorder;
  // One note serves as both the visible line and the accessibility hint, so the two can't differ.
  const note = error || hint;
  return (
    <View style={styles.field}>
      {!labelHidden && (
        <Text size="small" weight="medium" color="textSecondary">
          {label}
        </Text>
      )}
      <View
        style={[
          fieldBox,
          { backgroundColor: colors.inputBackground, borderColor: edge },
          (focused || !!error) && { boxShadow: `0px 0px 0px 1px ${edge}` },
        ]}
      >
        {icon && <Icon name={icon} size={20} color="textLight" />}
        <TextInput
          accessibilityLabel={label}
          accessibilityHint={note}
          aria-invalid={!!error}
          placeholder={isRightToLeft() && placeholder ? placeholder + RIGHT_TO_LEFT : placeholder}
          placeholderTextColor={isDarkMode ? darkInksOnTint.textSecondary : colors.textSecondary}
          selectionColor={colors.primary}
          multiline={multiline}
          onChangeText={(text) => {
            // Runs on each change of the text, before the caller hears of it.
            keepWindow();
            onChangeText?.(text);
          }}
          onFocus={(event) => {
            setFocused(true);
            onFocus?.(event);
          }}
          onBlur={(event) => {
            setFocused(false);
            onBlur?.(event);
          }}
          style={[styles.input, { color: colors.text }, multiline && styles.multiline, style]}
          {...rest}
        />
        {trailing && <View style={[styles.trailing, multiline && styles.top]}>{trailing}</View>}
      </View>
      {!!note && (
        <Text
          size="small"
          color={error ? 'errorText' : 'textSecondary'}
          aria-live={error ? 'polite' : 'off'}
        >
          {note}
        </Text>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  field: { gap: 6 },
  input: {
    flex: 1,
    minWidth: 0,
    paddingVertical: space.m,
    fontSize: textSize.body,
    // The box around the field shows the focus.
    outlineStyle: 'none' as 'solid',
  },
  trailing: { marginEnd: -space.m },
  top: { alignSelf: 'flex-start' },
  multiline: { minHeight: 112, textAlignVertical: 'top' },
});
