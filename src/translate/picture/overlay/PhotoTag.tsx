/*
 * Lays a white caption on a dark, see-through pill, 10 points from the bottom and from the chosen
 * side of its parent.
 */
import { StyleSheet, View } from 'react-native';

import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';

/** Says at a lower corner of a photo what is seen there. */
export const PhotoTag = ({ text, side }: { text: string; side: 'start' | 'end' }) => (
  <View style={[styles.tag, { [side]: 10 }]}>
    <Text size="caption" weight="medium" lightColor="#FFFFFF" darkColor="#FFFFFF">
      {text}
    </Text>
  </View>
);

/**
 * Takes no touches, so a press on the tag still reaches the photo under it.
 */
const styles = StyleSheet.create({
  tag: {
    position: 'absolute',
    bottom: 10,
    paddingVertical: space.xs,
    paddingHorizontal: space.s + 2,
    borderRadius: radius.round,
    backgroundColor: 'rgba(0, 0, 0, 0.62)',
    pointerEvents: 'none',
  },
});
