import { Pressable, StyleSheet, View } from 'react-native';

import { unbroken } from '@/core/texts/unbroken';
import { useTexts } from '@/core/texts/useTexts';
import { IconButton } from '@/core/ui/IconButton';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import type { PostPlanRun } from '@/records/trip';
import { tripTimingTexts } from '@/trips/words/tripTimingTexts';

import { pickNuviActivity } from '../nuvi/activity';
import { NuviWorkPicture } from '../nuvi/NuviWorkPicture';
import { doneTitle } from './postPlanLines';
import { postPlanTexts } from './postPlanTexts';

type Props = { run: PostPlanRun; onExpand: () => void; onDismiss: () => void };

/** The outcome in one line. */
export function PostPlanPill({ run, onExpand, onDismiss }: Props) {
  const { colors } = useColors();
  const t = useTexts(postPlanTexts, tripTimingTexts);
  const title = doneTitle(run, t);
  const show = t('post_plan.pill_show');
  return (
    <View
      style={[styles.pill, { backgroundColor: colors.cardBackground, borderColor: colors.border }]}
    >
      <Pressable
        accessibilityRole="button"
        accessibilityLabel={`${title}. ${show}`}
        onPress={onExpand}
        style={styles.line}
      >
        <NuviWorkPicture activity={pickNuviActivity(run.run_id)} size={34} still />
        <Text size="small" weight="medium" numberOfLines={2} style={styles.title}>
          {title}
          {run.state !== 'failed' && (
            <Text size="small" weight="bold" color="primary">
              {` · ${unbroken(show)}`}
            </Text>
          )}
        </Text>
      </Pressable>
      <IconButton icon="close" label={t('post_plan.dismiss')} size={18} onPress={onDismiss} />
    </View>
  );
}

const styles = StyleSheet.create({
  pill: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'center',
    maxWidth: '100%',
    paddingStart: space.m,
    borderWidth: 1,
    borderRadius: radius.round,
    boxShadow: '0px 6px 20px rgba(15, 40, 60, 0.16)',
  },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.s, flexShrink: 1, minHeight: 48 },
  title: { flexShrink: 1 },
});
