import { ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { Button } from '@/core/ui/Button';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';

import { focusTagTexts } from './focusTagTexts';
import { TagPicker } from './TagPicker';

type Props = {
  visible: boolean;
  onClose: () => void;
  selected: readonly string[];
  onChange: (tags: string[]) => void;
};

export function TagSheet({ visible, onClose, selected, onChange }: Props) {
  const t = useTexts(focusTagTexts);
  const { height } = useWindowDimensions();
  return (
    <BottomSheet
      visible={visible}
      onClose={onClose}
      title={t('focus_tags.customize_trip')}
      scroll={false}
      padded={false}
    >
      <ScrollView style={{ maxHeight: height * 0.6 }} contentContainerStyle={styles.content}>
        <TagPicker selected={selected} onChange={onChange} />
      </ScrollView>
      <View style={styles.foot}>
        <View style={styles.count}>
          <Text size="small" color="textSecondary" style={styles.words} aria-live="polite">
            {selected.length > 0 && t('focus_tags.tags_selected', { count: selected.length })}
          </Text>
          {selected.length > 0 && (
            <Button kind="quiet" small title={t('focus_tags.clear')} onPress={() => onChange([])} />
          )}
        </View>
        <Button wide title={t('focus_tags.done')} onPress={onClose} />
      </View>
    </BottomSheet>
  );
}

const styles = StyleSheet.create({
  content: { paddingHorizontal: space.xl, paddingVertical: space.m },
  foot: { paddingHorizontal: space.xl, paddingTop: space.s, gap: space.s },
  count: { flexDirection: 'row', alignItems: 'center', minHeight: 40 },
  words: { flex: 1 },
});
