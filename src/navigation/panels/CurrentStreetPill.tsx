/*
 * Shows the name of a street in a rounded pill, on two lines at most.
 */
import { StyleSheet, View } from 'react-native';

import { radius, space } from '@/core/ui/scale';

import { panelLook } from './panelLook';
import { PanelText } from './PanelText';

/** Where one is now. */
export const CurrentStreetPill = ({ street }: { street: string }) => (
  <View style={styles.pill}>
    <PanelText size="small" weight="medium" align="center" numberOfLines={2}>
      {street}
    </PanelText>
  </View>
);

/**
 * The pill lies over the map, so it lets touches through. A long name wraps within the parent's
 * width.
 */
const styles = StyleSheet.create({
  pill: {
    maxWidth: '100%',
    paddingVertical: space.s,
    paddingHorizontal: space.l,
    borderRadius: radius.round,
    backgroundColor: panelLook.ground,
    pointerEvents: 'none',
  },
});
