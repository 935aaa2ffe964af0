import { useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { Button } from '@/core/ui/Button';
import { space } from '@/core/ui/scale';
import { TextField } from '@/core/ui/TextField';

import { NICKNAME_MAX_LENGTH } from '../../protocol/limits';
import { groupTexts } from '../groupTexts';

type Props = {
  visible: boolean;
  name: string | null;
  onSave: (name: string) => void;
  onClose: () => void;
};

/** What the others in the group call this traveller. */
export function NicknameModal({ visible, onClose, ...form }: Props) {
  const t = useTexts(groupTexts);
  return (
    <BottomSheet visible={visible} title={t('group_translate.rename_title')} onClose={onClose}>
      <Form {...form} onClose={onClose} />
    </BottomSheet>
  );
}

function Form({ name, onSave, onClose }: Omit<Props, 'visible'>) {
  const t = useTexts(groupTexts, commonTexts);
  const [text, setText] = useState(name ?? '');
  function save(): void {
    onSave(text.trim());
    onClose();
  }
  return (
    <View style={styles.form}>
      <TextField
        autoFocus
        labelHidden
        label={t('group_translate.rename_title')}
        placeholder={t('group_translate.your_name_placeholder')}
        value={text}
        onChangeText={setText}
        maxLength={NICKNAME_MAX_LENGTH}
        returnKeyType="done"
        onSubmitEditing={save}
      />
      <Button wide title={t('common.save')} onPress={save} />
    </View>
  );
}

const styles = StyleSheet.create({ form: { gap: space.l } });
