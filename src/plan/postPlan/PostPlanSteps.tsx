import { ActivityIndicator, ScrollView, StyleSheet, useWindowDimensions, View } from 'react-native';

import { useLocale, useTexts } from '@/core/texts/useTexts';
import { Icon } from '@/core/ui/Icon';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { useReduceMotion } from '@/core/ui/useReduceMotion';
import type { PostPlanRun } from '@/records/trip';
import { tripTimingTexts } from '@/trips/words/tripTimingTexts';

import { stepRows } from './postPlanLines';
import type { Step } from './postPlanRun';
import { postPlanTexts } from './postPlanTexts';

export function PostPlanSteps({ run }: { run: PostPlanRun }) {
  const { colors } = useColors();
  const { height } = useWindowDimensions();
  const t = useTexts(postPlanTexts, tripTimingTexts);
  const rows = stepRows(run, t, useLocale());
  return (
    <ScrollView style={[styles.list, { maxHeight: height * 0.45 }]}>
      {rows.map(({ key, state, title, result, isPartOfRun }, i) => (
        <View
          key={key}
          accessible
          aria-busy={state === 'running'}
          accessibilityLabel={result ? `${title}. ${result}` : title}
          style={[
            styles.row,
            i > 0 && { borderTopWidth: StyleSheet.hairlineWidth },
            { borderColor: colors.separator },
          ]}
        >
          <Mark state={state} number={i + 1} isQuiet={!isPartOfRun} />
          <View style={styles.words}>
            <Text
              size="small"
              weight="medium"
              color={state === 'pending' ? 'textSecondary' : 'text'}
            >
              {title}
            </Text>
            {!!result && (
              <Text size="small" color="textSecondary">
                {result}
              </Text>
            )}
          </View>
        </View>
      ))}
    </ScrollView>
  );
}

type MarkProps = { state: Step['state']; number: number; isQuiet: boolean };

function Mark({ state, number, isQuiet }: MarkProps) {
  const { colors } = useColors();
  const still = useReduceMotion();
  if (state === 'running')
    return (
      <View aria-hidden style={[styles.mark, { backgroundColor: colors.primaryLight }]}>
        <ActivityIndicator
          size="small"
          color={colors.primary}
          animating={!still}
          hidesWhenStopped={false}
        />
      </View>
    );
  if (state === 'pending')
    return (
      <View style={styles.mark}>
        <Text size="small" color="textSecondary">
          {number}
        </Text>
      </View>
    );
  const undone = isQuiet || state === 'failed';
  return (
    <View
      style={[
        styles.mark,
        { backgroundColor: undone ? colors.backgroundTertiary : colors.primary },
      ]}
    >
      <Icon
        name={undone ? 'remove' : 'check'}
        size={14}
        strokeWidth={3}
        color={undone ? 'textSecondary' : 'buttonText'}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  list: { marginTop: space.s, flexGrow: 0 },
  row: { flexDirection: 'row', gap: space.m, paddingVertical: space.m },
  words: { flex: 1, gap: 2 },
  mark: {
    width: 24,
    height: 24,
    borderRadius: radius.round,
    alignItems: 'center',
    justifyContent: 'center',
  },
});
