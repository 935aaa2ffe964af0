import { ScrollView, StyleSheet } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Chip } from '@/core/ui/Chip';
import { space } from '@/core/ui/scale';

import { searchCategories, type SearchCategory } from '../criteria/searchCategories';
import { searchTexts } from '../criteria/searchTexts';

type Props = { selected: SearchCategory; onSelect: (category: SearchCategory) => void };

/** What else can be searched for. */
export function CategoryPicker({ selected, onSelect }: Props) {
  const t = useTexts(searchTexts);
  if (searchCategories.length < 2) return null;
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      style={styles.row}
      contentContainerStyle={styles.chips}
    >
      {searchCategories.map((category) => (
        <Chip
          key={category.id}
          role="radio"
          icon={category.icon}
          title={t(category.label)}
          selected={category.id === selected.id}
          onPress={() => onSelect(category)}
        />
      ))}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  row: { marginHorizontal: -space.l },
  chips: { gap: space.s, paddingHorizontal: space.l },
});
