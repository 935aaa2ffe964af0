import { useState } from 'react';
import { StyleSheet, useWindowDimensions, View } from 'react-native';

import { BottomSheet } from '@/core/ui/BottomSheet';
import { IconButton } from '@/core/ui/IconButton';
import { space } from '@/core/ui/scale';
import { TextField } from '@/core/ui/TextField';
import type { Speaker } from '@/translate/kept/liveSession.types';

import { languageTag, useSideTexts } from './sides';

const LONGEST = 500;

type Props = {
  side: Speaker;
  language: string;
  visible: boolean;
  /** Something else is being said: what is written can wait. */
  busy: boolean;
  onSend: (text: string) => void;
  onClose: () => void;
};

/** For who can't or won't speak. */
export function TypedTextComposer({ visible, ...field }: Props) {
  return (
    <BottomSheet visible={visible} title={languageTag(field.language)} onClose={field.onClose}>
      <Field {...field} />
    </BottomSheet>
  );
}

function Field({ side, language, busy, onSend, onClose }: Omit<Props, 'visible'>) {
  const { t } = useSideTexts(side, language);
  const [text, setText] = useState('');
  const maxHeight = Math.round(Math.min(260, useWindowDimensions().height * 0.3));
  const words = text.trim();
  const send = () => {
    if (!words || busy) return;
    onClose();
    onSend(words);
  };
  return (
    <View style={styles.row}>
      <View style={styles.field}>
        <TextField
          autoFocus
          multiline
          labelHidden
          label={t('live_translate.type_message')}
          placeholder={t('live_translate.type_message')}
          value={text}
          onChangeText={setText}
          maxLength={LONGEST}
          autoCapitalize="sentences"
          returnKeyType="send"
          // Browsers know no other way to say that the key sends.
          blurOnSubmit
          onSubmitEditing={send}
          style={[styles.input, { maxHeight }]}
        />
      </View>
      <IconButton
        kind="primary"
        icon="send"
        size={20}
        label={t('audio.send_command')}
        disabled={!words || busy}
        onPress={send}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'flex-end', gap: space.s },
  field: { flex: 1 },
  // What a phone's field does by itself, a browser's does only when told.
  input: { minHeight: 0, ...({ fieldSizing: 'content' } as object) },
});
