import { StyleSheet, View } from 'react-native';

import { Icon } from '@/core/ui/Icon';
import { Text } from '@/core/ui/Text';
import { themeColors } from '@/core/ui/themeColors';

const SIZE = 24;
/** Lies on the map, which looks much the same in the dark. */
const colors = themeColors.light;

/** A day that is spent at sea, between its ports. `name` stands below its sign. */
export const AtSeaMarker = ({ ring = colors.primary, name }: { ring?: string; name?: string }) => (
  <View style={[styles.frame, !!name && styles.named]}>
    <View style={[styles.badge, { borderColor: ring }]}>
      <Icon name="water" size={14} tint={colors.primary} />
    </View>
    {!!name && (
      <Text maxFontSizeMultiplier={1} numberOfLines={1} weight="medium" style={styles.name}>
        {name}
      </Text>
    )}
  </View>
);

const styles = StyleSheet.create({
  frame: { alignItems: 'center' },
  // As much room above, so that the sign stands at the place.
  named: { paddingTop: 20 },
  name: {
    height: 18,
    marginTop: 2,
    paddingHorizontal: 6,
    borderRadius: 9,
    fontSize: 11,
    lineHeight: 18,
    color: colors.text,
    backgroundColor: '#FFFFFF',
  },
  badge: {
    width: SIZE,
    height: SIZE,
    borderRadius: SIZE / 2,
    borderWidth: 2,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#FFFFFF',
    boxShadow: '0px 2px 5px rgba(0, 0, 0, 0.3)',
  },
});
