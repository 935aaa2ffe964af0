/*
 * Lists the pins that lie under one marker in a bottom sheet, each with its emoji, name, note and
 * a small photo. It has no state of its own: the sheet is open exactly while pinsHere holds pins.
 * Closing it and choosing a pin are both requests to show, and what is seen next follows from the
 * controls.
 */
import { Text as SystemText, Pressable, StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { BottomSheet } from '@/core/ui/BottomSheet';
import { Icon } from '@/core/ui/Icon';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { Picture } from '@/platform/pictures/pictures';
import { getPinIcon, pinIconTexts } from '@/trips/words/pinIcons';

import { pinKeyOf } from '../openPins';
import { markerPhoto } from './pinPhoto';
import { pinViewTexts } from './pinViewTexts';
import type { DayMapPinControls } from './useDayMapPinControls';

/** The pins that share a marker, to open each. */
export function PinsHereSheet({ controls }: { controls: DayMapPinControls }) {
  const t = useTexts(pinViewTexts, pinIconTexts);
  const { colors } = useColors();
  // Both must come from the same controls as the map uses, or closing here would leave the map's
  // own selection as it was.
  const { pinsHere, show } = controls;
  return (
    <BottomSheet
      visible={pinsHere.length > 0}
      onClose={() => show({ among: null })}
      title={t('map_pins.pins_here', { count: pinsHere.length })}
    >
      {pinsHere.map((pin) => {
        // The name below is built from the key returned here and not from pin.icon_key, so the
        // words and the emoji belong to the same icon.
        const { key, emoji } = getPinIcon(pin.icon_key);
        // Takes the first photo that has any address, not simply the first one: if the first has
        // none and the second has a thumbnail, the second is shown. Without any address the row
        // has no picture.
        const { uri } = markerPhoto(pin);
        const name = t(`map_pin_icon.${key}`);
        return (
          <Pressable
            key={pinKeyOf(pin)}
            accessibilityRole="button"
            accessibilityLabel={[name, pin.note].filter(Boolean).join(', ')}
            onPress={() => show({ pinKey: pinKeyOf(pin), photo: null })}
            style={({ pressed }) => [
              styles.row,
              pressed && { backgroundColor: colors.backgroundTertiary },
            ]}
          >
            <SystemText allowFontScaling={false} style={styles.emoji}>
              {emoji}
            </SystemText>
            <View style={styles.words}>
              <Text weight="medium">{name}</Text>
              {!!pin.note && (
                <Text size="small" color="textSecondary" numberOfLines={2}>
                  {pin.note}
                </Text>
              )}
            </View>
            {uri && <Picture uri={uri} alt="" style={styles.picture} />}
            <Icon name="chevron-forward" size={18} color="textMuted" />
          </Pressable>
        );
      })}
    </BottomSheet>
  );
}

/**
 * The emoji stands in a column 36 wide and so doesn't scale with the system font. The row has a
 * minimum height and no fixed one, which lets larger text or a note of two lines stretch it.
 */
const styles = StyleSheet.create({
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.m,
    minHeight: 64,
    paddingHorizontal: space.s,
    borderRadius: radius.m,
  },
  emoji: { width: 36, fontSize: 26, lineHeight: 34 },
  words: { flex: 1 },
  picture: { width: 48, height: 48, borderRadius: radius.s, overflow: 'hidden' },
});
