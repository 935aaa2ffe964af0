import { Pressable, StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { radius, space, touch } from '@/core/ui/scale';
import { useColors } from '@/core/ui/useColors';
import { hotelTexts } from '@/offers/hotels/hotelTexts';
import { MOST_STARS } from '@/offers/hotels/Stars';

interface Props {
  label: string;
  /** 0 before anything is chosen. */
  value: number;
  onChange: (stars: number) => void;
}

export function StarChoice({ label, value, onChange }: Props) {
  const t = useTexts(hotelTexts);
  const { colors } = useColors();
  return (
    <View accessibilityRole="radiogroup" accessibilityLabel={label} style={styles.stars}>
      {Array.from({ length: MOST_STARS }, (_, i) => i + 1).map((stars) => (
        <Pressable
          key={stars}
          accessibilityRole="radio"
          accessibilityLabel={t('hotel.stars_count', { count: stars })}
          aria-checked={stars === value}
          onPress={() => onChange(stars)}
          style={[styles.star, { borderColor: stars === value ? colors.primary : 'transparent' }]}
        >
          <Icon
            name="star"
            size={32}
            color={stars <= value ? 'warning' : 'textMuted'}
            filled={stars <= value}
          />
        </Pressable>
      ))}
    </View>
  );
}

const styles = StyleSheet.create({
  stars: { flexDirection: 'row', gap: space.s },
  star: {
    width: touch + space.s,
    height: touch + space.s,
    borderWidth: 2,
    borderRadius: radius.m,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
