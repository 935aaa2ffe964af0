/*
 * Draws the round badges of route rows. RouteBadge is a disc in a colour that the caller picks,
 * with an icon, an emoji or a number on it. TonightBadge and AtSeaBadge are rings on the colour of
 * the card, and share RingBadge, which turns colour names into theme colours.
 */
import { StyleSheet, View } from 'react-native';

import { Icon, type IconName } from '@/core/ui/Icon';
import { radius } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import type { ColorName } from '@/core/ui/themeColors';
import { useColors } from '@/core/ui/useColors';
import { MARKER_NUMBER_COLOR } from '@/maps/view/getMarkerColor';

/**
 * ExpandRow reckons from this where its dotted lines stand, so they move along when it changes.
 */
export const BADGE_SIZE = 28;

/**
 * At least one of the three marks must be given. They are told apart by which key is present and
 * not by its value: an icon goes first, then an emoji, then a number.
 */
type Props = {
  /** A colour of its own: see `getMarkerColor`. */
  fill: string;
} & ({ icon: IconName } | { number: number } | { emoji: string });

/** Where a row of the list stands, as on the map. */
export function RouteBadge({ fill, ...mark }: Props) {
  // The border takes the colour of the card and lies within the size, so of 28 only 28 - 2 * 2 =
  // 24 show the fill.
  const { colors } = useColors();
  return (
    <View style={[styles.badge, { backgroundColor: fill, borderColor: colors.cardBackground }]}>
      {'icon' in mark ? (
        <Icon name={mark.icon} size={15} tint={MARKER_NUMBER_COLOR} />
      ) : (
        <Text
          size="caption"
          weight="bold"
          align="center"
          // The badge keeps its size.
          maxFontSizeMultiplier={1.3}
          style={styles.number}
        >
          {'emoji' in mark ? mark.emoji : mark.number}
        </Text>
      )}
    </View>
  );
}

interface RingProps {
  icon: IconName;
  color?: ColorName;
  ring?: ColorName;
  dashed?: boolean;
  size?: number;
}

/**
 * The ring follows the colour of the icon unless it gets its own. An undefined size, as the two
 * badges below may pass on, falls back to BADGE_SIZE. The icon grows with the badge: 28 * 0.55 =
 * 15.4 becomes 15, the same as in RouteBadge.
 */
function RingBadge({
  icon,
  color = 'primary',
  ring = color,
  dashed,
  size = BADGE_SIZE,
}: RingProps) {
  const { colors } = useColors();
  return (
    <View
      style={[
        styles.ring,
        { width: size, height: size, backgroundColor: colors.cardBackground },
        { borderColor: colors[ring], borderStyle: dashed ? 'dashed' : 'solid' },
      ]}
    >
      <Icon name={icon} size={Math.round(size * 0.55)} color={color} />
    </View>
  );
}

/** The night's stay. Grey while nobody knows where it is. */
export const TonightBadge = ({ located = true, size }: { located?: boolean; size?: number }) => (
  <RingBadge
    icon="hotel"
    size={size}
    color={located ? 'primary' : 'textSecondary'}
    ring={located ? 'primary' : 'border'}
  />
);

/** A day that is spent at sea. */
export const AtSeaBadge = ({ size }: { size?: number }) => (
  <RingBadge icon="water" dashed size={size} />
);

const styles = StyleSheet.create({
  badge: {
    width: BADGE_SIZE,
    height: BADGE_SIZE,
    borderRadius: radius.round,
    borderWidth: 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
  number: { color: MARKER_NUMBER_COLOR },
  ring: {
    borderRadius: radius.round,
    borderWidth: 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
