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

/** What to do next: a sign and a distance for the glance, the words for whoever has the time. */
export function ManeuverBar({ nextManeuver }: { nextManeuver: NavigationManeuver }) {
  const t = useTexts(instructionTexts, guidanceTexts);
  const locale = useLocale();
  const { turnType, distanceMeters, instructionKey, then } = nextManeuver;
  const parts = nextManeuver.parts?.length
    ? nextManeuver.parts
    : [{ text: t(instructionKey), bold: true }];
  return (
    <View>
      <TopPanel
        label={`${distanceAhead(locale, distanceMeters)}, ${parts.map(({ text }) => text).join('')}`}
      >
        <View style={styles.sign}>
          <TurnSign turn={turnType} size={46} />
        </View>
        <View style={styles.words}>
          <PanelText weight="bold" maxFontSizeMultiplier={1} style={styles.distance}>
            {distanceAhead(locale, distanceMeters)}
          </PanelText>
          <PanelText quiet size="title" numberOfLines={3}>
            {parts.map(({ text, bold }, i) => (
              <PanelText key={i} quiet={!bold} size="title" weight={bold ? 'bold' : 'regular'}>
                {text}
              </PanelText>
            ))}
          </PanelText>
        </View>
      </TopPanel>
      {then && (
        <View style={styles.then}>
          <PanelText quiet size="small">
            {t('navigation.then')}
          </PanelText>
          <TurnSign turn={then.turnType} size={18} />
          <PanelText size="small" weight="medium" numberOfLines={2} style={styles.label}>
            {then.label}
          </PanelText>
        </View>
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  sign: {
    width: 72,
    height: 72,
    borderRadius: radius.l,
    backgroundColor: panelLook.blue,
    alignItems: 'center',
    justifyContent: 'center',
  },
  words: { flex: 1 },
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
  },
  label: { flexShrink: 1 },
});
