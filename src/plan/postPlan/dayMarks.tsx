/*
 * Draws the marks that a run leaves on a day: a popping check, a badge and one line of text for
 * each change. All three take `still` and join it with the system's wish for less motion; either
 * one leaves out the entering animation, so the mark is simply there. The changes come in as keys,
 * which `dayNote` turns into text.
 */
import { StyleSheet, View } from 'react-native';
import Animated, { Easing, FadeIn, ZoomIn } from 'react-native-reanimated';

import { useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { useReduceMotion } from '@/core/ui/useReduceMotion';
import { tripTimingTexts } from '@/trips/words/tripTimingTexts';

import { dayNote } from './postPlanLines';
import type { ChangeKey } from './postPlanRun';
import { postPlanTexts } from './postPlanTexts';

/** Grows a little larger than it will be. */
const popping = ZoomIn.duration(450).easing(Easing.bezier(0.3, 1.6, 0.5, 1));
const appearing = FadeIn.duration(400);

type Still = {
  /** It was there before anybody looked. */
  still: boolean;
};

/**
 * `size` is both width and height, and the icon takes 70% of it in whole pixels: 24 gives an icon
 * of 17.
 */
export function CheckPop({ size, still }: Still & { size: number }) {
  const { colors } = useColors();
  // The hook stands before `still` because `||` skips its right side: the other way round, the
  // hook would run in some renders and not in others, which React forbids.
  const isStill = useReduceMotion() || still;
  return (
    <Animated.View
      entering={isStill ? undefined : popping}
      style={[styles.check, { width: size, height: size, backgroundColor: colors.primary }]}
    >
      <Icon name="check" size={Math.round(size * 0.7)} color="buttonText" />
    </Animated.View>
  );
}

export function UpdatedBadge({ still }: Still) {
  const t = useTexts(postPlanTexts);
  const { colors } = useColors();
  const isStill = useReduceMotion() || still;
  return (
    <Animated.View
      entering={isStill ? undefined : popping}
      style={[styles.badge, { backgroundColor: colors.primary }]}
    >
      <Text size="caption" weight="bold" color="buttonText" maxFontSizeMultiplier={1.3}>
        {t('post_plan.updated_badge')}
      </Text>
    </Animated.View>
  );
}

/** What was changed, a line each. */
export function DayUpdateNotes({ keys, still }: Still & { keys: readonly ChangeKey[] }) {
  const t = useTexts(postPlanTexts, tripTimingTexts);
  const isStill = useReduceMotion() || still;
  // A key without a note gives null and is dropped: `hours` and `tracking` together leave one
  // line. The text also serves as the React key below, so notes must differ from each other.
  const notes = keys.map((key) => dayNote(key, t)).filter((note) => note !== null);
  // Comes after the hooks, which have to run in each render, and keeps an empty animated box out
  // of the layout.
  if (!notes.length) return null;
  return (
    <Animated.View entering={isStill ? undefined : appearing}>
      {notes.map((note) => (
        <View key={note} style={styles.note}>
          <Text size="small" color="primary" maxFontSizeMultiplier={1.5}>
            {note}
          </Text>
        </View>
      ))}
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  check: { borderRadius: radius.round, alignItems: 'center', justifyContent: 'center' },
  badge: { paddingHorizontal: space.s, paddingVertical: 1, borderRadius: radius.round },
  note: { paddingTop: space.xs },
});
