import type { RefObject } from 'react';
import { Pressable, StyleSheet, type TextInput, useWindowDimensions, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { IconButton } from '@/core/ui/IconButton';
import { radius, space, touch } from '@/core/ui/scale';
import { TextField } from '@/core/ui/TextField';

import { planTexts } from './planTexts';

const GREATEST_HEIGHT = 230;
/** The foot of the field, where its button stands clear of the text. */
const FOOT = touch - space.s;

type Props = {
  ref: RefObject<TextInput | null>;
  value: string;
  onChange: (query: string) => void;
  onClear: () => void;
  disabled: boolean;
};

/**
 * Grows with what is written in it, up to a third of the window. While it is planned it takes no more
 * room than its words, so that the assistant's card is seen whole on a small phone.
 */
export function RequestField({ ref, value, onChange, onClear, disabled }: Props) {
  const t = useTexts(planTexts);
  const { height } = useWindowDimensions();
  return (
    <View style={styles.field}>
      <TextField
        ref={ref}
        label={t('trip.where_to_go')}
        labelHidden
        placeholder={t('trip.placeholder')}
        value={value}
        onChangeText={onChange}
        editable={!disabled}
        multiline
        autoCapitalize="sentences"
        returnKeyType="done"
        submitBehavior="blurAndSubmit"
        style={[
          styles.input,
          !disabled && styles.roomy,
          { maxHeight: Math.round(Math.min(GREATEST_HEIGHT, height * 0.28)) },
        ]}
      />
      {!disabled && (
        <Pressable
          accessible={false}
          tabIndex={-1}
          onPress={() => ref.current?.focus()}
          style={styles.foot}
        />
      )}
      {value !== '' && !disabled && (
        <View style={styles.clear}>
          <IconButton icon="close" size={20} label={t('trip.clear_input')} onPress={onClear} />
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  field: {
    borderRadius: radius.m + 2,
    boxShadow: '0px 2px 4px rgba(15, 40, 60, 0.08), 0px 10px 28px rgba(15, 40, 60, 0.14)',
  },
  input: {
    minHeight: 0,
    fontSize: 18,
    lineHeight: 26,
    paddingTop: space.l,
    paddingBottom: space.m,
    // What a phone's field does by itself, a browser's does only when told.
    ...({ fieldSizing: 'content' } as object),
  },
  roomy: { minHeight: 132 - FOOT, marginBottom: FOOT, paddingBottom: 0 },
  foot: { position: 'absolute', bottom: 0, start: 0, end: 0, height: FOOT },
  clear: { position: 'absolute', bottom: 2, end: 2 },
});
