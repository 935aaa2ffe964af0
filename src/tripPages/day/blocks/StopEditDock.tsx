import { StyleSheet, View } from 'react-native';
import Animated, { FadeIn, FadeInDown, FadeOut, FadeOutDown } from 'react-native-reanimated';

import { useTexts } from '@/core/texts/useTexts';
import { radius, readingWidth, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { useReduceMotion } from '@/core/ui/useReduceMotion';
import { stopEditProgress, stopEditText } from '@/itinerary/stopEdit/stopEdit';
import { stopEditTexts } from '@/itinerary/stopEdit/stopEditTexts';
import { NUVI_FLOW_ACTIVITY } from '@/plan/nuvi/activity';
import { NuviStatusCard } from '@/plan/nuvi/NuviStatusCard';
import { NuviWorkPicture } from '@/plan/nuvi/NuviWorkPicture';

import type { DayPage } from '../day.types';

const MS = 200;
const STEPS = 3;

/** What the assistant does with a stop of the day, wherever the traveller has scrolled to. */
export function StopEditDock({ page }: { page: DayPage }) {
  const { run, view } = page.stopEdit.state;
  const t = useTexts(stopEditTexts);
  const { colors } = useColors();
  const still = useReduceMotion();
  if (!run || view === 'hidden') return null;
  const { line, sub } = stopEditText(run, t);
  if (view === 'card')
    return (
      <Animated.View
        key="card"
        aria-live="polite"
        entering={still ? undefined : FadeInDown.duration(MS)}
        exiting={still ? undefined : FadeOutDown.duration(MS)}
        style={styles.card}
      >
        <NuviStatusCard
          variant="compact"
          activity={NUVI_FLOW_ACTIVITY.modify}
          line={line}
          sub={sub}
          still={run.phase !== 'working'}
          progress={
            run.phase === 'failed'
              ? null
              : { done: Math.round(stopEditProgress(run) * STEPS), total: STEPS }
          }
        />
      </Animated.View>
    );
  return (
    <Animated.View
      key="pill"
      entering={still ? undefined : FadeIn.duration(MS)}
      exiting={still ? undefined : FadeOut.duration(MS)}
    >
      <View
        accessible
        accessibilityLabel={line}
        style={[
          styles.pill,
          { backgroundColor: colors.cardBackground, borderColor: colors.border },
        ]}
      >
        <NuviWorkPicture activity={NUVI_FLOW_ACTIVITY.modify} size={32} still />
        <Text size="small" weight="medium" numberOfLines={1} maxFontSizeMultiplier={1.4}>
          <Text size="small" weight="bold" color="primary">
            {'✓ '}
          </Text>
          {line}
        </Text>
      </View>
    </Animated.View>
  );
}

const styles = StyleSheet.create({
  card: { width: '100%', maxWidth: readingWidth },
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.s,
    paddingStart: space.s,
    paddingEnd: space.l,
    paddingVertical: space.xs,
    borderWidth: 1,
    borderRadius: radius.round,
    boxShadow: '0px 4px 16px rgba(0, 0, 0, 0.14)',
  },
});
