/*
 * Draws the multiline field for the trip request, with a button that clears it. The text belongs
 * to the parent: typing goes out through `onChange`, and the new value comes back as a prop.
 */
import type { Ref } from 'react';
import { StyleSheet, type TextInput, useWindowDimensions, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { IconButton } from '@/core/ui/IconButton';
import { radius, space, touch } from '@/core/ui/scale';
import { TextField } from '@/core/ui/TextField';
import { useColors } from '@/core/ui/useColors';

import { planTexts } from './planTexts';

/**
 * In points. It takes over from the share of 0.3 in windows higher than about 867: a height of 800
 * gives 240, one of 1000 gives 260 instead of 300.
 */
const GREATEST_HEIGHT = 260;

type Props = {
  ref: Ref<TextInput>;
  value: string;
  onChange: (query: string) => void;
  /**
   * Apart from `onChange('')`, because the parent does more than empty the text: it also drops the
   * failure and focuses the field again.
   */
  onClear: () => void;
  disabled: boolean;
};

/** Grows with what is written in it, up to a third of the window. */
export function RequestField({ ref, value, onChange, onClear, disabled }: Props) {
  const t = useTexts(planTexts);
  const { colors } = useColors();
  const { height } = useWindowDimensions();
  return (
    <View style={styles.field}>
      <TextField
        ref={ref}
        label={t('trip.where_to_go')}
        labelHidden
        placeholder={t('trip.placeholder')}
        placeholderTextColor={colors.textSecondary}
        value={value}
        onChangeText={onChange}
        editable={!disabled}
        multiline
        autoCapitalize="sentences"
        returnKeyType="done"
        submitBehavior="blurAndSubmit"
        style={[styles.input, { maxHeight: Math.round(Math.min(GREATEST_HEIGHT, height * 0.3)) }]}
      />
      {value !== '' && !disabled && (
        <View style={styles.clear}>
          <IconButton icon="close" size={20} label={t('trip.clear_input')} onPress={onClear} />
        </View>
      )}
    </View>
  );
}

/**
 * The bottom padding keeps the last line of text clear of the clear button, which lies over the
 * lower corner.
 */
const styles = StyleSheet.create({
  field: {
    borderRadius: radius.m + 2,
    boxShadow: '0px 2px 4px rgba(15, 40, 60, 0.08), 0px 10px 28px rgba(15, 40, 60, 0.14)',
  },
  input: {
    minHeight: 132,
    fontSize: 18,
    lineHeight: 26,
    paddingTop: space.l,
    paddingBottom: touch - space.s,
    // What a phone's field does by itself, a browser's does only when told.
    ...({ fieldSizing: 'content' } as object),
  },
  clear: { position: 'absolute', bottom: 2, end: 2 },
});
