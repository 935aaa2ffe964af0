import { ScrollView, StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Chip } from '@/core/ui/Chip';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';

import { type NoteChip, phraseKeyOf } from './noteChips';
import { noteChipTexts } from './noteChipTexts';
import { isChipSelected, toggleChipPhrase } from './notePhrases';

type Props = {
  title: string;
  chips: readonly NoteChip[];
  note: string;
  onChange: (note: string) => void;
  disabled: boolean;
};

/** Suggestions, each of which is put into the note or taken out again. */
export function NoteChipRow({ title, chips, note, onChange, disabled }: Props) {
  const t = useTexts(noteChipTexts);
  return (
    <View style={styles.area}>
      <Text size="small" weight="medium" color="textSecondary">
        {title}
      </Text>
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
        // The row runs over the padding of its surroundings, so that it is seen to go on.
        style={styles.row}
        contentContainerStyle={styles.chips}
      >
        {chips.map((chip) => {
          const phrase = t(phraseKeyOf(chip));
          const selected = isChipSelected(note, phrase);
          return (
            <Chip
              key={chip.id}
              title={t(chip.key)}
              label={phrase}
              icon={selected ? 'check' : chip.icon}
              selected={selected}
              disabled={disabled}
              onPress={() => onChange(toggleChipPhrase(note, phrase))}
            />
          );
        })}
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  area: { gap: space.s },
  row: { marginHorizontal: -space.l },
  chips: { gap: space.s, paddingHorizontal: space.l },
});
