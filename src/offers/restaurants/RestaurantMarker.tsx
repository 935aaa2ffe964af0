/*
 * Draws a pill with an icon and a name above a small triangle, in colours that depend on whether
 * it is selected. It handles no presses itself, and an empty name leaves just the icon.
 */
import { StyleSheet, View } from 'react-native';

import { Icon } from '@/core/ui/Icon';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

/** A restaurant on the map: its name over the tip that stands on its place. */
export function RestaurantMarker({ name, isSelected }: { name: string; isSelected: boolean }) {
  const { colors } = useColors();
  // The fill is a colour value for a style, while the ink is a colour's name that Icon and Text
  // take as a prop.
  const fill = isSelected ? colors.buttonPrimary : colors.cardBackground;
  const ink = isSelected ? 'buttonText' : 'link';
  return (
    <View style={styles.marker}>
      <View style={[styles.pill, { backgroundColor: fill, borderColor: colors.primary }]}>
        <Icon name="restaurant" size={14} color={ink} />
        {!!name && (
          <Text
            size="caption"
            weight="bold"
            color={ink}
            numberOfLines={1}
            maxFontSizeMultiplier={1.2}
            style={styles.name}
          >
            {name}
          </Text>
        )}
      </View>
      <View style={[styles.tip, { borderTopColor: colors.primary }]} />
    </View>
  );
}

/**
 * The tip has no content: its top border, 7 high, is cut slantwise by two transparent side borders
 * of 5, which leaves a triangle 10 wide that points down.
 */
const styles = StyleSheet.create({
  marker: { alignItems: 'center' },
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    paddingHorizontal: space.s,
    paddingVertical: 3,
    borderWidth: 1.5,
    borderRadius: radius.round,
  },
  name: { maxWidth: 120 },
  tip: {
    borderTopWidth: 7,
    borderStartWidth: 5,
    borderEndWidth: 5,
    borderStartColor: 'transparent',
    borderEndColor: 'transparent',
  },
});
