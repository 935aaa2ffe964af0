import { useRef } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Chip } from '@/core/ui/Chip';
import { space } from '@/core/ui/scale';

import { searchCategories, type SearchCategory } from '../criteria/searchCategories';
import { searchTexts } from '../criteria/searchTexts';

type Props = { selected: SearchCategory; onSelect: (category: SearchCategory) => void };

/** What else can be searched for. */
export function CategoryPicker({ selected, onSelect }: Props) {
  const t = useTexts(searchTexts);
  const row = useRef<ScrollView>(null);
  if (searchCategories.length < 2) return null;
  return (
    <ScrollView
      ref={row}
      horizontal
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      style={styles.row}
      contentContainerStyle={styles.chips}
    >
      {searchCategories.map((category) => (
        <View
          key={category.id}
          onLayout={({ nativeEvent }) => {
            // A request in words may have chosen one that stands far down the row.
            if (category.id === selected.id)
              row.current?.scrollTo({ x: nativeEvent.layout.x - space.xxl, animated: false });
          }}
        >
          <Chip
            role="radio"
            icon={category.icon}
            title={t(category.label)}
            selected={category.id === selected.id}
            onPress={() => onSelect(category)}
          />
        </View>
      ))}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  row: { marginHorizontal: -space.l },
  chips: { gap: space.s, paddingHorizontal: space.l },
});
