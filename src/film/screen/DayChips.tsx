import { useRef } from 'react';
import { type LayoutRectangle, ScrollView, StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { Chip } from '@/core/ui/Chip';
import { readingDx } from '@/core/ui/readingOrder';
import { space } from '@/core/ui/scale';
import { offsetTo } from '@/platform/screen/scrolledBy';

import { filmTexts } from '../story/filmTexts';
import type { ShownFilm } from './film.types';

/** The whole trip and each of its days, to play at a press. */
export function DayChips({ film }: { film: ShownFilm }) {
  const { days, playsDays, dayId, choose, isRecorded } = film;
  const t = useTexts(filmTexts, commonTexts);
  const row = useRef<ScrollView>(null);
  const sizes = useRef({ room: 0, content: 0, chosen: null as LayoutRectangle | null });

  /** The day that plays may stand far down the row. Its parts are measured in any order. */
  function reveal(known: Partial<typeof sizes.current>): void {
    const { room, content, chosen } = Object.assign(sizes.current, known);
    if (!room || !content || !chosen) return;
    const x = offsetTo(chosen, { room, content }) - readingDx(space.xxl);
    row.current?.scrollTo({ x, animated: false });
  }
  if (!playsDays) return null;
  const chips = [
    { id: null, title: t('trip.animation_overview') },
    ...days.map(({ id }, i) => ({ id, title: t('trip.day_count', { current: i + 1 }) })),
  ];
  return (
    <ScrollView
      ref={row}
      horizontal
      showsHorizontalScrollIndicator={false}
      onLayout={({ nativeEvent }) => reveal({ room: nativeEvent.layout.width })}
      onContentSizeChange={(content) => reveal({ content })}
      style={styles.row}
      contentContainerStyle={styles.chips}
    >
      {chips.map(({ id, title }) => (
        <View
          key={id}
          onLayout={({ nativeEvent }) => id === dayId && reveal({ chosen: nativeEvent.layout })}
        >
          <Chip
            role="radio"
            title={title}
            selected={id === dayId}
            disabled={isRecorded}
            onPress={() => choose(id)}
          />
        </View>
      ))}
    </ScrollView>
  );
}

const styles = StyleSheet.create({
  row: { flexGrow: 0, flexShrink: 0, marginHorizontal: -space.l },
  chips: { gap: space.s, paddingHorizontal: space.l },
});
