import { Pressable, StyleSheet, View } from 'react-native';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { IconButton } from '@/core/ui/IconButton';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import type { PostPlanRun, Trip } from '@/records/trip';
import { tripTimingTexts } from '@/trips/words/tripTimingTexts';

import { pickNuviActivity } from '../nuvi/activity';
import { NuviHead } from '../nuvi/NuviHead';
import { NuviProgress } from '../nuvi/NuviProgress';
import { cardLines, progressOf } from './postPlanLines';
import { postPlanTexts } from './postPlanTexts';
import { PostPlanSteps } from './PostPlanSteps';

type Props = {
  run: PostPlanRun;
  trip: Pick<Trip, 'from_date' | 'to_date'>;
  listOpen: boolean;
  onToggleList: () => void;
  onExpand: () => void;
  onDismiss: () => void;
};

/** What the assistant checks after planning, step by step, and what it changed. */
export function PostPlanCard({ run, trip, listOpen, onToggleList, onExpand, onDismiss }: Props) {
  const { colors } = useColors();
  const t = useTexts(postPlanTexts, tripTimingTexts);
  const locale = useLocale();
  const working = run.state === 'running';
  const { line, sub } = cardLines(run, trip, t, locale);
  const toggle = t(listOpen ? 'post_plan.hide' : 'post_plan.show_all');
  return (
    <View
      style={[styles.card, { backgroundColor: colors.cardBackground, borderColor: colors.border }]}
    >
      <NuviHead
        activity={pickNuviActivity(run.run_id)}
        line={line}
        sub={sub}
        working={working}
        onPress={working || listOpen ? undefined : onExpand}
      >
        {!working && (
          <IconButton icon="close" label={t('post_plan.dismiss')} size={20} onPress={onDismiss} />
        )}
      </NuviHead>
      <NuviProgress {...progressOf(run, t)}>
        <Pressable
          accessibilityRole="button"
          accessibilityLabel={toggle}
          aria-expanded={listOpen}
          hitSlop={12}
          onPress={onToggleList}
          style={styles.toggle}
        >
          <Text size="small" weight="medium" color="primary">
            {toggle}
          </Text>
          <Icon name={listOpen ? 'chevron-up' : 'chevron-down'} size={16} color="primary" />
        </Pressable>
      </NuviProgress>
      {listOpen && <PostPlanSteps run={run} />}
    </View>
  );
}

const styles = StyleSheet.create({
  card: {
    padding: space.l,
    borderWidth: 1,
    borderRadius: radius.l + 4,
    boxShadow: '0px 8px 28px rgba(15, 40, 60, 0.16)',
  },
  toggle: { flexDirection: 'row', alignItems: 'center', gap: space.xs },
});
