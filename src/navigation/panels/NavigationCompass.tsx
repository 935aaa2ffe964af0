/*
 * Draws a round dial whose needle points to north on the screen, with a word for the traveller's
 * direction below it. The two are independent: the needle follows the map's bearing, the word
 * follows the heading, and without a heading the needle stands alone.
 */
import { StyleSheet, View } from 'react-native';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import { radius } from '@/core/ui/scale';
import { Drawing } from '@/platform/drawing/drawing';

import { compassWord } from './directionWords';
import { mapControlTexts } from './mapControlTexts';
import { BUTTON_SIZE, panelLook } from './panelLook';
import { PanelText } from './PanelText';

interface Props {
  mapBearing: number;
  /** Where the traveller goes or looks. */
  heading: number | null;
}

/**
 * Both halves meet at y = 12, the middle of the 24 units, so the needle turns about its own
 * centre.
 */
const NEEDLE = [
  { path: 'M12 3L16 12H8Z', fill: '#ff5a4f' },
  { path: 'M12 21L8 12H16Z', fill: panelLook.text },
];

/** Where north is on a map that turns. */
export function NavigationCompass({ mapBearing, heading }: Props) {
  const t = useTexts(mapControlTexts);
  const locale = useLocale();
  // Rounding can give 360, which the remainder brings back to 0: 359.6 is north again.
  const direction = heading === null ? null : compassWord(locale, Math.round(heading) % 360);
  // The needle turns against the map: with east (90) up, it turns by -90 and points left. The word
  // lies outside the turned view and stays upright.
  return (
    <View
      accessible
      accessibilityRole="image"
      accessibilityLabel={
        direction ? t('navigation.compass_heading', { direction }) : t('navigation.compass')
      }
      style={styles.dial}
    >
      <View style={{ transform: [{ rotate: `${-mapBearing}deg` }] }}>
        <Drawing width={28} height={28} units={24} shapes={NEEDLE} />
      </View>
      {direction && (
        <PanelText size="caption" weight="bold" align="center" maxFontSizeMultiplier={1}>
          {direction}
        </PanelText>
      )}
    </View>
  );
}

/**
 * A minimum height lets the dial grow when there is a word under the needle. It is no button, so
 * touches pass through.
 */
const styles = StyleSheet.create({
  dial: {
    width: BUTTON_SIZE,
    minHeight: BUTTON_SIZE,
    paddingVertical: 6,
    borderRadius: radius.round,
    alignItems: 'center',
    justifyContent: 'center',
    backgroundColor: panelLook.raised,
    pointerEvents: 'none',
  },
});
