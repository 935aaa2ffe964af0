import { type Ref, useState } from 'react';
import { StyleSheet, type TextInput, useWindowDimensions, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Card } from '@/core/ui/Card';
import { IconButton } from '@/core/ui/IconButton';
import { space, touch } from '@/core/ui/scale';
import { TextField } from '@/core/ui/TextField';

import { planTexts } from './planTexts';

const LEAST_HEIGHT = 112;
const GREATEST_HEIGHT = 260;

type Props = {
  ref: Ref<TextInput>;
  value: string;
  onChange: (query: string) => void;
  onClear: () => void;
  disabled: boolean;
};

/** Grows with what is written in it, up to a third of the window. */
export function RequestField({ ref, value, onChange, onClear, disabled }: Props) {
  const t = useTexts(planTexts);
  const window = useWindowDimensions();
  const [content, setContent] = useState(0);
  const greatest = Math.round(Math.min(GREATEST_HEIGHT, window.height * 0.3));
  const height = Math.max(LEAST_HEIGHT, Math.min(greatest, content + touch));
  return (
    <Card padded={false}>
      <TextField
        ref={ref}
        label={t('trip.where_to_go')}
        labelHidden
        placeholder={t('trip.placeholder')}
        value={value}
        onChangeText={onChange}
        onContentSizeChange={({ nativeEvent }) => setContent(nativeEvent.contentSize.height)}
        editable={!disabled}
        multiline
        autoCapitalize="sentences"
        returnKeyType="done"
        submitBehavior="blurAndSubmit"
        style={[styles.input, { height }]}
      />
      {value !== '' && !disabled && (
        <View style={styles.clear}>
          <IconButton icon="close" size={20} label={t('trip.clear_input')} onPress={onClear} />
        </View>
      )}
    </Card>
  );
}

const styles = StyleSheet.create({
  input: { fontSize: 18, lineHeight: 26, paddingTop: space.l, paddingBottom: touch - space.s },
  clear: { position: 'absolute', bottom: 2, end: 2 },
});
