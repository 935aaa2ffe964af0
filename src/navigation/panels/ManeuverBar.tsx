/*
 * Draws the next manoeuvre as a sign, a distance and an instruction, and in a smaller strip the
 * turn that follows it. Both components take everything from the manoeuvre they are given and keep
 * no progress of their own. With large letters the bar changes its layout, so that the instruction
 * gets the full width.
 */
import { StyleSheet, View } from 'react-native';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import { radius, space } from '@/core/ui/scale';

import { distanceAhead } from '../route/distanceAhead';
import { instructionTexts } from '../route/instructionTexts';
import type { NavigationManeuver } from '../route/maneuvers';
import { guidanceTexts } from './guidanceTexts';
import { panelLook } from './panelLook';
import { PanelText } from './PanelText';
import { TopPanel } from './TopPanel';
import { TurnSign } from './TurnSign';
import { useLargeLetters } from './useLargeLetters';

/** What to do next: a sign and a distance for the glance, the words for whoever has the time. */
export function ManeuverBar({ nextManeuver }: { nextManeuver: NavigationManeuver }) {
  const t = useTexts(instructionTexts);
  const locale = useLocale();
  const isLarge = useLargeLetters();
  const { turnType, distanceMeters, instructionKey } = nextManeuver;
  // An empty list counts as no parts, too. Either way the result has at least one entry, so the
  // drawing and the spoken label below need no case of their own.
  const parts = nextManeuver.parts?.length
    ? nextManeuver.parts
    : [{ text: t(instructionKey), bold: true }];
  const distance = distanceAhead(locale, distanceMeters);
  // Built once and placed in one of two spots: beside the words, or above them next to the
  // distance when letters are large.
  const sign = (
    <View style={[styles.sign, isLarge && styles.low]}>
      <TurnSign turn={turnType} size={isLarge ? 38 : 46} />
    </View>
  );
  // The distance does not grow with the phone's letter size. It is 38 high already, and has to fit
  // beside the sign.
  const figure = (
    <PanelText weight="bold" maxFontSizeMultiplier={1} style={styles.distance}>
      {distance}
    </PanelText>
  );
  // The label joins the parts without a separator, as the screen does, so each part has to bring
  // its own spaces.
  return (
    <TopPanel label={`${distance}, ${parts.map(({ text }) => text).join('')}`}>
      {!isLarge && sign}
      <View style={styles.words}>
        {isLarge ? (
          <View style={styles.glance}>
            {sign}
            {figure}
          </View>
        ) : (
          figure
        )}
        <PanelText quiet size="title" numberOfLines={3}>
          {parts.map(({ text, bold }, i) => (
            <PanelText key={i} quiet={!bold} size="title" weight={bold ? 'bold' : 'regular'}>
              {text}
            </PanelText>
          ))}
        </PanelText>
      </View>
    </TopPanel>
  );
}

/** The turn after the next one. */
export function TurnAfter({ then }: { then: NonNullable<NavigationManeuver['then']> }) {
  // The caller has to check that there is a turn after the next, since the type of the prop leaves
  // out null and undefined.
  const t = useTexts(guidanceTexts);
  return (
    <View style={styles.then}>
      <PanelText quiet size="small">
        {t('navigation.then')}
      </PanelText>
      <TurnSign turn={then.turnType} size={18} />
      <PanelText size="small" weight="medium" numberOfLines={2} style={styles.label}>
        {then.label}
      </PanelText>
    </View>
  );
}

/**
 * low comes after sign in the style list and replaces its height alone: the sign becomes 72 wide
 * and 52 high.
 */
const styles = StyleSheet.create({
  sign: {
    width: 72,
    height: 72,
    borderRadius: radius.l,
    backgroundColor: panelLook.blue,
    alignItems: 'center',
    justifyContent: 'center',
  },
  low: { height: 52 },
  words: { flex: 1 },
  glance: { flexDirection: 'row', alignItems: 'center', gap: space.m, marginBottom: space.s },
  distance: { fontSize: 38, lineHeight: 42 },
  then: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    maxWidth: '76%',
    gap: space.s,
    marginTop: space.s,
    marginStart: space.m,
    paddingVertical: space.s,
    paddingHorizontal: space.m,
    borderRadius: radius.m,
    backgroundColor: panelLook.ground,
    pointerEvents: 'none',
  },
  label: { flexShrink: 1 },
});
