import { StyleSheet, View } from 'react-native';

import { useTexts } from '@/core/texts/useTexts';
import { Banner } from '@/core/ui/Banner';
import { ErrorNotice } from '@/core/ui/ErrorNotice';
import { readingWidth, space } from '@/core/ui/scale';
import { postPlanTexts } from '@/plan/postPlan/postPlanTexts';
import { tripTimingTexts } from '@/trips/words/tripTimingTexts';

import { PlanChanged } from '../editor/planChanged';
import { modifyTripTexts } from './modifyTripTexts';
import { problemText } from './problemText';
import type { ModifyTrip } from './useModifyTrip';

/** Stays in sight: what has failed may be a stop far down, or the button at the bottom. */
export function ModifyProblem({ page: { problem, behind, editor } }: { page: ModifyTrip }) {
  const t = useTexts(modifyTripTexts, postPlanTexts, tripTimingTexts);
  if (!problem) return null;
  const text = problemText(problem, t);
  return (
    <View style={styles.problem}>
      {problem.error instanceof PlanChanged && !behind ? (
        <Banner text={text} />
      ) : (
        <ErrorNotice text={text} onRetry={behind ? () => void editor.refresh() : undefined} />
      )}
    </View>
  );
}

const styles = StyleSheet.create({
  problem: {
    width: '100%',
    maxWidth: readingWidth + 2 * space.l,
    alignSelf: 'center',
    paddingHorizontal: space.l,
    paddingBottom: space.s,
  },
});
