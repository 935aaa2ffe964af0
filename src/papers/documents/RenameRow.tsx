/*
 * Edits a document's name in place, in a row with a text field, a save button and a cancel button.
 * The typed text lives here until it is saved. The caller does the saving and decides through its
 * answer whether the row closes.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { IconButton } from '@/core/ui/IconButton';
import { space } from '@/core/ui/scale';
import { TextField } from '@/core/ui/TextField';

import { documentTexts } from './documentTexts';

const LONGEST_NAME = 255;

type Props = {
  name: string;
  disabled: boolean;
  /** Answers whether it was saved. */
  onSave: (name: string) => Promise<boolean>;
  onEnd: () => void;
};

export function RenameRow({ name: before, disabled, onSave, onEnd }: Props) {
  const t = useTexts(documentTexts, commonTexts);
  const [name, setName] = useState(before);
  const [isSaving, setSaving] = useState(false);

  async function save(): Promise<void> {
    // The keyboard's done key calls save() as well and knows nothing of the button's state, so the
    // check has to stand here too.
    if (isSaving || disabled) return;
    setSaving(true);
    // The name goes out as typed. After false the row stays open with that text for another try;
    // the promise has to resolve even on failure, or the busy state would not end.
    const isSaved = await onSave(name);
    setSaving(false);
    if (isSaved) onEnd();
  }

  return (
    <View style={styles.row}>
      <View style={styles.field}>
        <TextField
          label={t('trip_documents.rename_placeholder')}
          labelHidden
          placeholder={t('trip_documents.rename_placeholder')}
          value={name}
          onChangeText={setName}
          maxLength={LONGEST_NAME}
          autoFocus
          returnKeyType="done"
          onSubmitEditing={() => void save()}
        />
      </View>
      <IconButton
        icon="check"
        color="primary"
        label={t('common.save')}
        busy={isSaving}
        disabled={disabled}
        onPress={() => void save()}
      />
      <IconButton icon="close" label={t('common.cancel')} onPress={onEnd} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', paddingStart: space.m, paddingVertical: 6 },
  field: { flex: 1 },
});
