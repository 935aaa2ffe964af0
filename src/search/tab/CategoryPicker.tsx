import { useRef } from 'react';
import { type LayoutRectangle, ScrollView, StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Chip } from '@/core/ui/Chip';
import { readingDx } from '@/core/ui/readingOrder';
import { space } from '@/core/ui/scale';
import { offsetTo } from '@/platform/screen/scrolledBy';

import { searchCategories, type SearchCategory } from '../criteria/searchCategories';
import { searchTexts } from '../criteria/searchTexts';

type Props = { selected: SearchCategory; onSelect: (category: SearchCategory) => void };

/** What else can be searched for. */
export function CategoryPicker({ selected, onSelect }: Props) {
  const t = useTexts(searchTexts);
  const row = useRef<ScrollView>(null);
  const sizes = useRef({ room: 0, content: 0, chosen: null as LayoutRectangle | null });

  /** The chosen one may stand far down the row. Its parts are measured in any order. */
  function reveal(known: Partial<typeof sizes.current>): void {
    const { room, content, chosen } = Object.assign(sizes.current, known);
    if (!room || !content || !chosen) return;
    const x = offsetTo(chosen, { room, content }) - readingDx(space.xxl);
    row.current?.scrollTo({ x, animated: false });
  }
  if (searchCategories.length < 2) return null;
  return (
    <ScrollView
      ref={row}
      horizontal
      showsHorizontalScrollIndicator={false}
      keyboardShouldPersistTaps="handled"
      onLayout={({ nativeEvent }) => reveal({ room: nativeEvent.layout.width })}
      onContentSizeChange={(content) => reveal({ content })}
      style={styles.row}
      contentContainerStyle={styles.chips}
    >
      {searchCategories.map((category) => (
        <View
          key={category.id}
          onLayout={({ nativeEvent }) =>
            category.id === selected.id && reveal({ chosen: nativeEvent.layout })
          }
        >
          <Chip
            role="radio"
            icon={category.icon}
            title={t(category.label)}
            selected={category.id === selected.id}
            onPress={() => onSelect(category)}
            style={styles.chip}
          />
        </View>
      ))}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  row: { marginHorizontal: -space.l },
  chips: { gap: space.s, paddingHorizontal: space.l },
  chip: { paddingHorizontal: space.m },
});
