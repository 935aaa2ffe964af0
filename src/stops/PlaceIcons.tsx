import { ScrollView, StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { getPinIconsByCategory } from '@/trips/words/pinIcons';

import { PinIconButton } from '@/pins/views/PinIconButton';
import { pinViewTexts } from '@/pins/views/pinViewTexts';

const icons = getPinIconsByCategory().find(({ category }) => category === 'places')!.icons;
const first = (...keys: string[]) => [
  ...keys.flatMap((key) => icons.filter((icon) => icon.key === key)),
  ...icons.filter(({ key }) => !keys.includes(key)),
];
const rails = {
  stop: first('parking', 'meeting_point'),
  stay: first('camping', 'campsite', 'hotel', 'house', 'cabin', 'hut', 'campervan'),
};

export const isPlaceIcon = (key: string | null | undefined): key is string =>
  icons.some((icon) => icon.key === key);

interface Props {
  mode: 'stop' | 'stay';
  chosen: string;
  onChoose: (key: string) => void;
}

/** The icon of a place of one's own. */
export function PlaceIcons({ mode, chosen, onChoose }: Props) {
  const t = useTexts(pinViewTexts);
  const title = t('map_pins.category_places');
  return (
    <View style={styles.icons}>
      <Text size="small" weight="medium" color="textSecondary">
        {title}
      </Text>
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        keyboardShouldPersistTaps="handled"
      >
        <View role="radiogroup" aria-label={title} style={styles.rail}>
          {rails[mode].map((icon) => (
            <PinIconButton
              key={icon.key}
              icon={icon}
              selected={icon.key === chosen}
              onPick={onChoose}
            />
          ))}
        </View>
      </ScrollView>
    </View>
  );
}

const styles = StyleSheet.create({
  icons: { gap: space.s },
  rail: { flexDirection: 'row', gap: space.s },
});
