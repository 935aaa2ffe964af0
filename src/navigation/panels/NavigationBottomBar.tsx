/*
 * Shows the remaining time, distance and speed at the foot of the navigation screen, with the
 * arrival time, a voice switch and a way out. Numbers come in raw through the props and are
 * formatted here for the current locale. The arrival is worked out again as time passes, even when
 * no new progress comes in. Voice and exit are reported to the owner, which holds their state.
 */
import { Pressable, StyleSheet, View } from 'react-native';

import { formatDistance, formatDuration, formatNumber } from '@/core/texts/format';
import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { radius, space } from '@/core/ui/scale';
import { useSheetBottomPadding } from '@/core/ui/useLayout';
import { useNow } from '@/core/ui/useNow';

import type { RouteProgress } from '../route/routeProgress';
import { guidanceTexts } from './guidanceTexts';
import { PanelButton } from './PanelButton';
import { panelLook } from './panelLook';
import { PanelText } from './PanelText';
import { arrivalClock } from './times';
import { useLargeLetters } from './useLargeLetters';

interface Props {
  progress: RouteProgress | null;
  /** Metres a second. */
  speed: number | null;
  destinationName: string;
  /** Of the destination. Undefined until it is known: no clock but its own says when one arrives. */
  timezone: string | null | undefined;
  /** Nobody knows how long it takes where no road leads. */
  approximate: boolean;
  /**
   * Sets the icon and the selected state of the voice button. A press reports the wish to switch,
   * and the button changes when this prop does.
   */
  isVoiceOn: boolean;
  onToggleVoice: () => void;
  onExit: () => void;
}

/**
 * Stands in for a figure without a value, on the screen and in the spoken label alike.
 */
const UNKNOWN = '--';

/** How far, how long, how fast; and the two things that one may want to do at once. */
export function NavigationBottomBar({ progress, speed, approximate, ...rest }: Props) {
  const { destinationName, timezone, isVoiceOn, onToggleVoice, onExit } = rest;
  const t = useTexts(guidanceTexts);
  const locale = useLocale();
  // The padding depends on the layout, so it is added to the bar's style at render and is missing
  // from the style sheet.
  const paddingBottom = useSheetBottomPadding(space.l);
  // Null without progress, which Figure turns into the placeholder. The wording for an approximate
  // time is then skipped, too.
  const time = progress && formatDuration(locale, progress.etaSeconds);
  const isLarge = useLargeLetters();
  // Whoever rests on the way arrives later.
  const arrival = useNow(
    () => progress && timezone !== undefined && arrivalClock(progress.etaSeconds, timezone),
  );
  // Shown in one of two places: between the buttons, or in a row of its own when letters are large
  // and that gap would be too narrow.
  const name = (
    <View style={styles.name}>
      <Icon name="flag" size={16} tint={FLAG} filled />
      <PanelText weight="medium" numberOfLines={1} style={styles.shrinks}>
        {destinationName}
      </PanelText>
    </View>
  );
  // The speed is left out when it is null or negative; otherwise metres a second become km/h, so
  // 10 shows as 36. The arrival line needs both progress and a known timezone. A timezone of null
  // counts as known and is passed on to arrivalClock.
  return (
    <View style={[styles.bar, { paddingBottom }]}>
      <View style={styles.row}>
        <Figure
          label={t('navigation.eta')}
          value={time && approximate ? t('navigation.approx_value', { value: time }) : time}
        />
        <Figure
          label={t('navigation.remaining')}
          value={progress && formatDistance(locale, progress.remainingDistance)}
        />
        {speed !== null && speed >= 0 && (
          <Figure
            label={t('navigation.speed')}
            value={t('navigation.km_per_hour', { speed: formatNumber(locale, speed * 3.6) })}
          />
        )}
      </View>
      {isLarge && name}
      <View style={styles.row}>
        <PanelButton
          icon={isVoiceOn ? 'speaker' : 'speaker-off'}
          label={t('navigation.voice')}
          selected={isVoiceOn}
          onPress={onToggleVoice}
        />
        <View style={styles.goal}>
          {!isLarge && name}
          {arrival && (
            <PanelText quiet size="small" numberOfLines={1}>
              {t('navigation.reroute_arrive', { time: arrival })}
            </PanelText>
          )}
        </View>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={t('navigation.exit')}
          onPress={onExit}
          style={({ pressed }) => [styles.exit, pressed && styles.pressed]}
        >
          <PanelText weight="bold">{t('navigation.exit')}</PanelText>
        </Pressable>
      </View>
    </View>
  );
}

/**
 * One number with its label, read out as a single element with the label first. The value stays on
 * one line: it grows by a tenth at most with the phone's letter size, from 20 to 22, and shrinks
 * when its column is too narrow.
 */
const Figure = ({ value, label }: { value: string | null; label: string }) => (
  <View accessible accessibilityLabel={`${label}: ${value ?? UNKNOWN}`} style={styles.figure}>
    <PanelText
      weight="bold"
      numberOfLines={1}
      maxFontSizeMultiplier={1.1}
      adjustsFontSizeToFit
      style={styles.value}
    >
      {value ?? UNKNOWN}
    </PanelText>
    <PanelText quiet size="caption" numberOfLines={1}>
      {label}
    </PanelText>
  </View>
);

/**
 * Read while the bar renders, when the whole module has run, so it may stand below the component
 * that uses it.
 */
const FLAG = '#ff6b61';

/**
 * The goal takes the width between the two buttons. Its name may shrink, so a long one is cut off
 * and does not push them aside.
 */
const styles = StyleSheet.create({
  bar: {
    gap: space.m,
    paddingTop: space.m,
    paddingHorizontal: space.l,
    borderTopStartRadius: radius.l,
    borderTopEndRadius: radius.l,
    backgroundColor: panelLook.ground,
  },
  row: { flexDirection: 'row', alignItems: 'center', gap: space.m },
  figure: { flexGrow: 1, flexShrink: 1 },
  value: { fontSize: 20, lineHeight: 26 },
  goal: { flex: 1 },
  name: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
  shrinks: { flexShrink: 1 },
  exit: {
    minHeight: 52,
    justifyContent: 'center',
    paddingHorizontal: space.xl,
    borderRadius: radius.l,
    backgroundColor: panelLook.lost,
  },
  pressed: { opacity: 0.75 },
});
