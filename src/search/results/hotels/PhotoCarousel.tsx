/*
 * Shows photos side by side in a horizontal pager, with a row of dots for the current one. The
 * measured width of the outer view sets both the size of each photo and the divisor that turns a
 * scroll offset into a page number.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, View } from 'react-native';

import { commonTexts } from '@/core/texts/commonTexts';
import { useTexts } from '@/core/texts/useTexts';
import { photoTexts } from '@/core/ui/photos/photoTexts';
import { radius, space } from '@/core/ui/scale';
import { Picture } from '@/platform/pictures/pictures';
import { scrolledBy } from '@/platform/screen/scrolledBy';

type Props = { name: string; photos: string[]; height: number };

/** Photos to leaf through, as wide as the page. */
export function PhotoCarousel({ name, photos, height }: Props) {
  const t = useTexts(photoTexts, commonTexts);
  // Zero until the first layout, so the photos have no width before that. The division in onScroll
  // uses 1 instead of 0, which avoids NaN from 0 / 0.
  const [width, setWidth] = useState(0);
  // Counted from 0 and rounded to the nearest photo: at a width of 400, an offset of 500 gives
  // 1.25 and thus page 1, and 600 gives 1.5 and thus page 2.
  const [page, setPage] = useState(0);
  const label = (i: number) =>
    t('common.labelled', {
      label: name,
      text: t('photos.photo_of', { n: i + 1, total: photos.length }),
    });
  return (
    <View style={{ height }} onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}>
      <ScrollView
        horizontal
        pagingEnabled
        showsHorizontalScrollIndicator={false}
        scrollEventThrottle={64}
        // Browsers never tell that a swipe has come to rest.
        onScroll={({ nativeEvent }) => setPage(Math.round(scrolledBy(nativeEvent) / (width || 1)))}
      >
        {photos.map((photo, i) => (
          <Picture key={photo} uri={photo} alt={label(i)} style={{ width, height }} />
        ))}
      </ScrollView>
      {photos.length > 1 && (
        <View style={styles.dots} aria-hidden>
          {photos.map((photo, i) => (
            <View key={photo} style={[styles.dot, i === page && styles.current]} />
          ))}
        </View>
      )}
    </View>
  );
}

/**
 * The dots lie over the photos, so they let touches through to the scroller.
 */
const styles = StyleSheet.create({
  dots: {
    position: 'absolute',
    bottom: 10,
    start: 0,
    end: 0,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.xs,
    pointerEvents: 'none',
  },
  dot: {
    width: 6,
    height: 6,
    borderRadius: radius.round,
    backgroundColor: 'rgba(255, 255, 255, 0.5)',
  },
  current: { width: 8, height: 8, backgroundColor: '#FFFFFF' },
});
