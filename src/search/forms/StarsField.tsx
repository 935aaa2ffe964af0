import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Chip } from '@/core/ui/Chip';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { hotelTexts } from '@/offers/hotels/hotelTexts';

import { hotelFormTexts } from './hotelFormTexts';
import { STARS } from './hotelValues';

type Props = {
  ratings: number[];
  onChange: (ratings: number[]) => void;
  disabled: boolean;
};

/** How many stars a hotel may have. */
export function StarsField({ ratings, onChange, disabled }: Props) {
  const t = useTexts(hotelFormTexts, hotelTexts);
  return (
    <View role="group" aria-label={t('hotel.stars')} style={styles.field}>
      <Text size="small" weight="medium" color="textSecondary" aria-hidden>
        {t('hotel.stars')}
      </Text>
      <View style={styles.stars}>
        {STARS.map((stars) => {
          const isChosen = ratings.includes(stars);
          return (
            <Chip
              key={stars}
              title={`${stars}★`}
              label={t('hotel.stars_count', { count: stars })}
              selected={isChosen}
              disabled={disabled}
              onPress={() =>
                onChange(STARS.filter((other) => (other === stars) !== ratings.includes(other)))
              }
              style={styles.star}
            />
          );
        })}
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  field: { gap: space.s },
  stars: { flexDirection: 'row', flexWrap: 'wrap', gap: space.s },
  star: { flexGrow: 1, paddingHorizontal: space.m },
});
