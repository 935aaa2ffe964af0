import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

import { Icon } from '@/core/ui/Icon';
import { useColors } from '@/core/ui/useColors';
import { Picture } from '@/platform/pictures/pictures';
import type { AgencyPackage } from '@/records/agencyPackage';

type Props = { tour: Pick<AgencyPackage, 'cover_url'>; style: StyleProp<ViewStyle> };

/** The picture of a tour, or its place. */
export function TourCover({ tour: { cover_url }, style }: Props) {
  const { colors } = useColors();
  return (
    <View style={[styles.cover, { backgroundColor: colors.backgroundTertiary }, style]}>
      {cover_url ? (
        <Picture uri={cover_url} alt="" style={StyleSheet.absoluteFill} />
      ) : (
        <Icon name="map" color="textMuted" />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  cover: { alignItems: 'center', justifyContent: 'center', overflow: 'hidden' },
});
