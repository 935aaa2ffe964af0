import { StyleSheet, View } from 'react-native';

import { Icon } from '@/core/ui/Icon';
import { themeColors } from '@/core/ui/themeColors';

const SIZE = 24;
/** Lies on the map, which looks much the same in the dark. */
const colors = themeColors.light;

/** A day that is spent at sea, between its ports. */
export const AtSeaMarker = ({ ring = colors.primary }: { ring?: string }) => (
  <View style={[styles.badge, { borderColor: ring }]}>
    <Icon name="water" size={14} tint={colors.primary} />
  </View>
);

const styles = StyleSheet.create({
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
