/*
 * Shows a panel with an arrow and two lines of text for a stretch that no road covers, and below
 * it a chip for the last leg. The status supplies the direction and the words, while the map's
 * bearing turns the arrow to fit what is drawn on the screen. It is used for the way back to a
 * route as well, and then the chip stays away.
 */
import { StyleSheet, View } from 'react-native';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import { radius, space } from '@/core/ui/scale';
import { useColors } from '@/core/ui/useColors';

import type { LastMileStatus } from '../route/offRoad';
import { lastMileTexts } from './lastMileTexts';
import { lastMileLines } from './lastMileWords';
import { panelLook } from './panelLook';
import { PanelText } from './PanelText';
import { TopPanel } from './TopPanel';
import { TurnSign } from './TurnSign';

const LAST_MILE_BANNER_COLORS = {
  light: { ground: '#0b3d6e', subtitle: '#cfe3f7' },
  dark: { ground: '#123456', subtitle: '#b9d6f5' },
};

interface Props {
  lastMile: LastMileStatus;
  destinationName: string;
  /** What is up on the map. */
  mapBearing: number;
  /**
   * Chooses between the two texts of the chip, and so changes nothing unless the status is a last
   * leg.
   */
  isOffline: boolean;
}

/** An arrow that points at the goal, where no road leads there. */
export function LastMileBanner({ lastMile, destinationName, mapBearing, isOffline }: Props) {
  const { colorScheme } = useColors();
  const t = useTexts(lastMileTexts);
  useLocale();
  // The scheme is settled here, which is why the subtitle below gets the same ink as its light and
  // its dark colour.
  const { ground, subtitle: ink } = LAST_MILE_BANNER_COLORS[colorScheme];
  const { title, subtitle } = lastMileLines(destinationName, lastMile);
  // A remainder keeps its sign in JavaScript, so 360 is added before the second one. A goal at 10
  // on a map turned to 350 gives -340, then 20: a little to the right of straight up.
  const turn = Math.round((((lastMile.bearing - mapBearing) % 360) + 360) % 360);
  return (
    <>
      <TopPanel label={`${title}. ${subtitle}`} ground={ground}>
        <View style={[styles.ring, { borderColor: ink, transform: [{ rotate: `${turn}deg` }] }]}>
          <TurnSign turn="straight" size={34} />
        </View>
        <View style={styles.words}>
          <PanelText size="title" weight="bold" numberOfLines={2}>
            {title}
          </PanelText>
          <PanelText size="small" numberOfLines={3} lightColor={ink} darkColor={ink}>
            {subtitle}
          </PanelText>
        </View>
      </TopPanel>
      {lastMile.kind === 'last-leg' && (
        <View style={styles.chip}>
          <PanelText size="small">
            {t(isOffline ? 'navigation.last_mile_chip_offline' : 'navigation.last_mile_chip')}
          </PanelText>
        </View>
      )}
    </>
  );
}

/**
 * The chip lets touches through to what lies beneath it. The words take the width that the ring
 * leaves.
 */
const styles = StyleSheet.create({
  ring: {
    width: 56,
    height: 56,
    borderRadius: radius.round,
    borderWidth: 2,
    alignItems: 'center',
    justifyContent: 'center',
  },
  words: { flex: 1, gap: 2 },
  chip: {
    alignSelf: 'flex-start',
    maxWidth: '85%',
    marginTop: space.s,
    marginStart: space.m,
    paddingVertical: space.s,
    paddingHorizontal: space.m,
    borderRadius: radius.m,
    backgroundColor: panelLook.ground,
    pointerEvents: 'none',
  },
});
