import { type ReactNode, useEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';

import { space } from '@/core/ui/scale';
import { REFRESH_MS, RefreshSwap } from '@/core/ui/RefreshSwap';
import { useReduceMotion } from '@/core/ui/useReduceMotion';
import { clock } from '@/platform/clock/clock';

import type { PostPlanDayChange } from './dayChange';
import { CheckPop, DayUpdateNotes, UpdatedBadge } from './dayMarks';

/** True once the new content is there; at once for what had changed before anybody looked. */
function useRevealAfter(seq: number | null, ms: number): boolean {
  const still = useReduceMotion();
  const [revealed, setRevealed] = useState<number | null>(null);
  useEffect(() => {
    if (seq && !still) return clock.after(ms, () => setRevealed(seq));
  }, [seq, ms, still]);
  return seq !== null && (still || seq === 0 || revealed === seq);
}

type Props = {
  change: PostPlanDayChange;
  title: ReactNode;
  checkSize?: number;
  children?: ReactNode;
};

/** The head of a day. When the checks after planning have changed the day, it says so. */
export function PostPlanDayBlock({ change, title, checkSize = 20, children }: Props) {
  const { seq, keys, isReloading } = change;
  const isMarked = useRevealAfter(seq, REFRESH_MS);
  const still = seq === 0;
  return (
    <View>
      <RefreshSwap seq={seq} hold={isReloading}>
        <View style={styles.content}>
          <View style={styles.line}>
            {isMarked && <CheckPop key={`check${seq}`} size={checkSize} still={still} />}
            <View style={styles.title}>{title}</View>
            {isMarked && <UpdatedBadge key={`badge${seq}`} still={still} />}
          </View>
          {children}
        </View>
      </RefreshSwap>
      {isMarked && <DayUpdateNotes key={seq} keys={keys} still={still} />}
    </View>
  );
}

const styles = StyleSheet.create({
  content: { gap: space.xs },
  line: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  title: { flex: 1 },
});
