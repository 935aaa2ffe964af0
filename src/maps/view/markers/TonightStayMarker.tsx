/*
 * Draws the stay as a white circle with a hotel sign, and its name in a chip above or below. The
 * caller picks the side, and the column is turned round for a name below. An empty spacer opposite
 * the chip keeps the circle in the middle either way.
 */
import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { Text } from '@/core/ui/Text';
import { themeColors } from '@/core/ui/themeColors';

import { mapTexts } from '../mapTexts';
import { MARKER_SIZE } from './DestinationMarkerWithHere';

/** It is white on dark maps, too. */
const colors = themeColors.light;
const CHIP = 20;
/**
 * The middle of the chip lies 16 + 3 + 10 = 29 from that of the circle. `NAME_AWAY` in
 * spreadMarkers.ts counts on this distance, so these sizes and that one change together.
 */
const GAP = 3;

interface Props {
  name: string;
  /** Where the name stands; null where other markers would lie over it. */
  side?: 'above' | 'below' | null;
}

/** The bed of the coming night. Its circle is the middle of the whole, so that it hits the place. */
export function TonightStayMarker({ name, side = 'above' }: Props) {
  const t = useTexts(mapTexts);
  // Chip and spacer hang on this one value, as either alone would push the circle off the middle.
  // With both, the column is 20 + 3 + 32 + 3 + 20 = 78 high and the circle's middle is at 39.
  const isNamed = !!name && !!side;
  return (
    <View style={[styles.column, side === 'below' && styles.upsideDown]}>
      {isNamed && (
        <View style={[styles.chip, { borderColor: colors.cardBorder }]}>
          <Text
            numberOfLines={1}
            allowFontScaling={false}
            weight="bold"
            style={[styles.label, { color: colors.primary }]}
          >
            {t('stay.marker_label', { name })}
          </Text>
        </View>
      )}
      <View style={[styles.circle, { borderColor: colors.primary }]}>
        <Icon name="hotel" size={17} tint={colors.primary} />
      </View>
      {isNamed && <View style={styles.balance} />}
    </View>
  );
}

const styles = StyleSheet.create({
  column: { maxWidth: 170, alignItems: 'center', gap: GAP },
  upsideDown: { flexDirection: 'column-reverse' },
  chip: {
    height: CHIP,
    maxWidth: '100%',
    paddingHorizontal: 8,
    justifyContent: 'center',
    borderRadius: CHIP / 2,
    borderWidth: StyleSheet.hairlineWidth,
    backgroundColor: '#FFFFFF',
  },
  label: { fontSize: 11, lineHeight: 14 },
  circle: {
    width: MARKER_SIZE,
    height: MARKER_SIZE,
    borderRadius: MARKER_SIZE / 2,
    borderWidth: 3,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: '#FFFFFF',
    boxShadow: '0px 2px 5px rgba(0, 0, 0, 0.3)',
  },
  balance: { height: CHIP },
});
