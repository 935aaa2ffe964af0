import type { Ref } from 'react';
import { StyleSheet, type TextInput, useWindowDimensions, View } from 'react-native';

import { IconButton } from './IconButton';
import { space } from './scale';
import { TextField } from './TextField';

/** What one may say at once, unless `maxLength` says more. */
export const LONGEST_MESSAGE = 500;

/** Below a button of the usual size that stands beside the last line. */
export const BESIDE_LINE = 4;

type Props = {
  /** Stands in the field while it is empty. */
  label: string;
  sendLabel: string;
  value: string;
  onChangeText: (text: string) => void;
  onSend: (words: string) => void;
  maxLength?: number;
  autoFocus?: boolean;
  /** What is written can wait. */
  disabled?: boolean;
  ref?: Ref<TextInput>;
};

/** For who can't or won't speak. Grows with its words. */
export function MessageField({ label, sendLabel, value, onSend, disabled, ...rest }: Props) {
  const maxHeight = Math.round(Math.min(260, useWindowDimensions().height * 0.3));
  const words = value.trim();
  const send = () => {
    if (words && !disabled) onSend(words);
  };
  return (
    <View style={styles.row}>
      <View style={styles.field}>
        <TextField
          multiline
          labelHidden
          label={label}
          placeholder={label}
          value={value}
          maxLength={LONGEST_MESSAGE}
          autoCapitalize="sentences"
          returnKeyType="send"
          // Browsers know no other way to say that the key sends.
          blurOnSubmit
          onSubmitEditing={send}
          style={[styles.input, { maxHeight }]}
          {...rest}
        />
      </View>
      <View style={styles.button}>
        <IconButton
          kind="primary"
          icon="send"
          size={20}
          label={sendLabel}
          disabled={!words || disabled}
          onPress={send}
        />
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flex: 1, flexDirection: 'row', alignItems: 'flex-end', gap: space.s },
  field: { flex: 1 },
  button: { paddingBottom: BESIDE_LINE },
  // What a phone's field does by itself, a browser's does only when told.
  input: { minHeight: 0, ...({ fieldSizing: 'content' } as object) },
});
