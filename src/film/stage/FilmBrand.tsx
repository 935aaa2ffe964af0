import { Image, StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { isRightToLeft } from '@/platform/language/direction';
import type { Insets } from '@/platform/map/map.types';

import { stageTexts } from './stageTexts';

/** Google's map is light in the dark, too. */
const INK = { lightColor: '#444444', darkColor: '#444444' };

/** Who made the film, across from Google's own name, which stands on the left in every language. */
export function FilmBrand({ covered }: { covered: Insets }) {
  const t = useTexts(stageTexts);
  const right = covered.right + space.s;
  return (
    <View
      style={[
        styles.brand,
        { bottom: covered.bottom + space.s },
        isRightToLeft() ? { start: right } : { end: right },
      ]}
    >
      <Image source={require('../../../assets/images/icon.png')} style={styles.logo} />
      <Text size="caption" weight="medium" {...INK}>
        {t('trip.animation_powered_by')}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  brand: {
    position: 'absolute',
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    pointerEvents: 'none',
  },
  logo: { width: 14, height: 14, borderRadius: 3 },
});
