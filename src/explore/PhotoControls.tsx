/*
 * Lays arrows and dots over a card's photo. It keeps no state: the parent holds the index, and a
 * press on an arrow or a dot reports the wanted one through `onChange`. The layer has the photo's
 * shape and takes no touches itself, so a press between the controls reaches what lies beneath.
 */
import { Pressable, StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { radius, space, touch } from '@/core/ui/scale';

import { exploreTexts } from './exploreTexts';

/** Width to height of a card's photos. */
export const PHOTO_RATIO = 1.2;

/**
 * `at` counts from zero and stays below `count`, which must not be zero, as the arrows divide by
 * it.
 */
type Props = { count: number; at: number; onChange: (at: number) => void };

/** Leafs through the photos of a card. Lies over it, so that a press does not open the trip. */
export function PhotoControls({ count, at, onChange }: Props) {
  const t = useTexts(exploreTexts);
  // Goes round at both ends. With 5 photos, back from 0 gives (-1 + 5) % 5 = 4, and forward from 4
  // gives (5 + 5) % 5 = 0. Without the added count, -1 % 5 would stay -1.
  const arrow = (icon: 'chevron-back' | 'chevron-forward', label: string, to: number) => (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label}
      onPress={() => onChange((to + count) % count)}
      style={styles.side}
    >
      {({ pressed }) => (
        <View style={[styles.arrow, pressed && styles.pressed]}>
          <Icon name={icon} size={20} tint="#ffffff" />
        </View>
      )}
    </Pressable>
  );
  return (
    <View style={styles.area}>
      {arrow('chevron-back', t('featured_trip.previous_photo'), at - 1)}
      {arrow('chevron-forward', t('featured_trip.next_photo'), at + 1)}
      {/* To people who listen the arrows are enough, and this says where they are. */}
      <View
        accessible
        accessibilityRole="image"
        accessibilityLabel={t('featured_trip.photo', { current: at + 1, total: count })}
        aria-live="polite"
        style={styles.dots}
      >
        {Array.from({ length: count }, (_, i) => (
          <Pressable
            key={i}
            accessible={false}
            tabIndex={-1}
            hitSlop={{ top: 12, bottom: 12, left: 3, right: 3 }}
            onPress={() => onChange(i)}
            style={[styles.dot, i === at && styles.current]}
          />
        ))}
      </View>
    </View>
  );
}

/**
 * The height of `area` follows from its width: 360 wide makes 300 high. The gap of 6 between dots
 * is twice their sideways `hitSlop` of 3, so neighbouring touch areas meet without overlapping.
 */
const styles = StyleSheet.create({
  area: {
    position: 'absolute',
    top: 0,
    start: 0,
    end: 0,
    aspectRatio: PHOTO_RATIO,
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'space-between',
    pointerEvents: 'box-none',
  },
  side: { width: touch + space.s, height: touch, alignItems: 'center', justifyContent: 'center' },
  arrow: {
    width: 34,
    height: 34,
    borderRadius: radius.round,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: 'rgba(6, 18, 28, 0.42)',
  },
  pressed: { backgroundColor: 'rgba(6, 18, 28, 0.75)' },
  dots: {
    position: 'absolute',
    bottom: space.m,
    start: 0,
    end: 0,
    flexDirection: 'row',
    justifyContent: 'center',
    gap: 6,
    pointerEvents: 'box-none',
  },
  dot: {
    width: 8,
    height: 8,
    borderRadius: radius.round,
    backgroundColor: 'rgba(255, 255, 255, 0.55)',
  },
  current: { width: 24, backgroundColor: '#ffffff' },
});
