/*
 * Draws the picture of a marker in one of two forms: a small bubble with an emoji, or a larger
 * round photo with the emoji as a badge. Whoever places the marker uses markerSize to learn how
 * far to raise it, so the sizes here and the lift there must change together. Both forms centre
 * their circle in a fixed frame, and the tip and badges are positioned absolutely so that they
 * don't move that centre.
 */
import { StyleSheet, Text, View } from 'react-native';

import { Icon } from '@/core/ui/Icon';
import { useColors } from '@/core/ui/useColors';
import { Picture } from '@/platform/pictures/pictures';
import { getPinIcon } from '@/trips/words/pinIcons';

import type { markerPhoto } from './pinPhoto';

export const PHOTO_MARKER_SIZE = 56;
/**
 * The width of the bubble without a photo. It is smaller than the frame around it, which leaves
 * room to press beside the circle.
 */
const BUBBLE = 34;
const TAIL = 7;
/** What a finger hits without looking. */
const FRAME = 48;

/** How wide a marker is, and how far its middle stands above the place that its tip points to. */
export const markerSize = (hasPhoto: boolean) => {
  // The lift is half the circle plus the tail, less the one point by which the tail is tucked
  // under the circle. A bubble gives 34 / 2 + 7 - 1 = 23 and a photo gives 56 / 2 + 7 - 1 = 34.
  const width = hasPhoto ? PHOTO_MARKER_SIZE : BUBBLE;
  return { width, lift: width / 2 + TAIL - 1 };
};

interface Props {
  iconKey: string;
  photo: ReturnType<typeof markerPhoto>;
  /** The photo can be drawn at once; until then there is the icon alone. */
  showsPhoto: boolean;
  /** It stands where it belongs, and so points there. */
  hasTip: boolean;
  /** How many pins share the marker. */
  count: number;
  /**
   * Fades the bubble only. The photo form goes by photo.waiting instead.
   */
  pending: boolean;
}

/** A pin on the map. The middle of its circle is the middle of the whole. */
export function MapPinMarker({ iconKey, photo, showsPhoto, hasTip, count, pending }: Props) {
  const { colors, isDarkMode } = useColors();
  const { emoji } = getPinIcon(iconKey);
  // The bubble's border and its tip share this colour, so that they read as one shape.
  const edge = isDarkMode ? '#4b5563' : '#d1d5db';
  // The frame is 48 high and the bubble 34, so the bubble ends at 41 and the tip starts at 40.
  // With its height of 7 the tip ends at 47, which is 23 below the middle at 24 and so matches the
  // lift from markerSize.
  if (!showsPhoto)
    return (
      <View style={[styles.frame, pending && styles.pending]}>
        {hasTip && (
          <View style={[styles.tip, { top: (FRAME + BUBBLE) / 2 - 1, borderTopColor: edge }]} />
        )}
        <View
          style={[
            styles.bubble,
            { backgroundColor: isDarkMode ? '#1f2937' : '#ffffff', borderColor: edge },
          ]}
        >
          <Text allowFontScaling={false} style={styles.emoji}>
            {emoji}
          </Text>
        </View>
        {count > 1 && <Count text={String(count)} />}
      </View>
    );
  // The number here is about photos, not pins: three photos show as +2, as one of them is already
  // visible. The upload badge takes the same corner, so a waiting photo hides the number.
  const card = { backgroundColor: colors.cardBackground };
  return (
    <View style={[styles.photoFrame, photo.waiting && styles.pending]}>
      {hasTip && <View style={[styles.tip, styles.photoTip]} />}
      <View style={styles.ring}>
        <Picture uri={photo.uri} alt="" transition={0} style={styles.photo} />
      </View>
      <View style={[styles.badge, styles.icon, card]}>
        <Text allowFontScaling={false} style={styles.smallEmoji}>
          {emoji}
        </Text>
      </View>
      {photo.waiting ? (
        <View style={[styles.badge, styles.cloud, card]}>
          <Icon name="upload" size={13} color="textSecondary" />
        </View>
      ) : (
        photo.count > 1 && <Count text={`+${photo.count - 1}`} />
      )}
    </View>
  );
}

/**
 * Takes finished text because its two uses differ: a plain number of pins on a bubble, and a
 * number with a plus sign on a photo.
 */
function Count({ text }: { text: string }) {
  const { colors } = useColors();
  return (
    <View style={[styles.count, { backgroundColor: colors.primary }]}>
      <Text allowFontScaling={false} style={[styles.countText, { color: colors.buttonText }]}>
        {text}
      </Text>
    </View>
  );
}

const round = (size: number) => ({ width: size, height: size, borderRadius: size / 2 });
/**
 * Without as const the values would widen to string and no longer fit the style types where they
 * are spread.
 */
const middle = { alignItems: 'center', justifyContent: 'center' } as const;

/**
 * The tip is a box without size whose top border is coloured and whose side borders are
 * transparent, which leaves a triangle pointing down. The ring clips the photo to a circle, so the
 * badges are its siblings; inside it they would be cut off too.
 */
const styles = StyleSheet.create({
  frame: { width: FRAME, height: FRAME, ...middle },
  pending: { opacity: 0.6 },
  bubble: {
    ...round(BUBBLE),
    ...middle,
    borderWidth: 1.5,
    boxShadow: '0px 2px 4px rgba(0, 0, 0, 0.25)',
  },
  emoji: { fontSize: 18, lineHeight: 22 },
  tip: {
    position: 'absolute',
    width: 0,
    height: 0,
    borderLeftWidth: 5,
    borderRightWidth: 5,
    borderTopWidth: TAIL,
    borderLeftColor: 'transparent',
    borderRightColor: 'transparent',
  },
  photoFrame: { width: 72, height: 72, ...middle },
  photoTip: { top: (72 + PHOTO_MARKER_SIZE) / 2 - 1, borderTopColor: '#ffffff' },
  ring: {
    ...round(PHOTO_MARKER_SIZE),
    overflow: 'hidden',
    borderWidth: 3,
    borderColor: '#ffffff',
    backgroundColor: '#ffffff',
    boxShadow: '0px 2px 6px rgba(0, 0, 0, 0.3)',
  },
  photo: { flex: 1 },
  badge: { position: 'absolute', end: 0, ...middle },
  icon: { ...round(26), bottom: 6 },
  smallEmoji: { fontSize: 15, lineHeight: 19 },
  cloud: { ...round(22), top: 2 },
  count: {
    position: 'absolute',
    top: 2,
    end: 0,
    minWidth: 20,
    height: 20,
    paddingHorizontal: 4,
    borderRadius: 10,
    borderWidth: 1.5,
    borderColor: '#ffffff',
    ...middle,
  },
  countText: { fontSize: 11, lineHeight: 14, fontWeight: '700' },
});
