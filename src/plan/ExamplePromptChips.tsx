import { ScrollView, StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Chip } from '@/core/ui/Chip';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';

import { planTexts } from './planTexts';

const EXAMPLE_PROMPTS = [
  'trip.example_paris',
  'trip.example_japan',
  'trip.example_weekend',
  'trip.example_family',
] as const;

type Props = { onSelect: (query: string) => void; disabled?: boolean };

export function ExamplePromptChips({ onSelect, disabled }: Props) {
  const t = useTexts(planTexts);
  return (
    <View style={styles.area}>
      <Text size="small" weight="medium" color="textSecondary">
        {t('trip.examples_title')}
      </Text>
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        // The row runs to the edges of the screen, so that it is seen to go on.
        style={styles.row}
        contentContainerStyle={styles.chips}
      >
        {EXAMPLE_PROMPTS.map((key) => (
          <Chip key={key} title={t(key)} disabled={disabled} onPress={() => onSelect(t(key))} />
        ))}
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  area: { gap: space.s },
  row: { marginHorizontal: -space.l },
  chips: { gap: space.s, paddingHorizontal: space.l },
});
