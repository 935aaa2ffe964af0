import { StyleSheet, View } from 'react-native';

import { fitted, type Size } from '@/maps/view/mapPoints';
import { isRightToLeft } from '@/platform/language/direction';
import type { Box, Insets } from '@/platform/map/map.types';
import { Picture } from '@/platform/pictures/pictures';

interface Props {
  address: string;
  edge: string;
  box: Box;
  /** How the film lies on its stage. */
  bounds: Box;
  insets: Insets;
  size: Size;
}

/** The painting where no map can be drawn, or not yet. */
export function PaintedPaper({ address, edge, box, bounds, insets, size }: Props) {
  const { place } = fitted(bounds, size, insets);
  const [west, south, east, north] = box;
  const [left, top] = place([west, north]);
  const [right, bottom] = place([east, south]);
  return (
    <View pointerEvents="none" style={[StyleSheet.absoluteFill, { backgroundColor: edge }]}>
      <Picture
        uri={address}
        alt=""
        transition={0}
        testID="painted-paper"
        style={{
          position: 'absolute',
          start: isRightToLeft() ? size.width - right : left,
          top,
          width: right - left,
          height: bottom - top,
        }}
      />
    </View>
  );
}
