import type { ReactNode } from 'react';
import { type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native';

import { radius, space } from '@/core/ui/scale';
import { useColors } from '@/core/ui/useColors';

import type { NuviActivity } from './activity';
import { NuviHead } from './NuviHead';
import { NuviProgress, type Progress } from './NuviProgress';

type Props = {
  activity: NuviActivity;
  /** A closing ellipsis moves. */
  line: string;
  sub?: string | null;
  progress?: Progress | null;
  still?: boolean;
  /** The work is over, and has a result. */
  done?: boolean;
  /** "flat" stands in a page between two lines, "compact" floats over one. */
  variant?: 'card' | 'flat' | 'compact';
  style?: StyleProp<ViewStyle>;
  /** More of the work, below. */
  children?: ReactNode;
};

/** Shown wherever a traveller waits for the assistant. */
export function NuviStatusCard({
  activity,
  line,
  sub,
  progress,
  still = false,
  done = false,
  variant = 'card',
  style,
  children,
}: Props) {
  const { colors } = useColors();
  const look = { backgroundColor: colors.cardBackground, borderColor: colors.border };
  return (
    <View style={[styles.card, look, styles[variant], style]}>
      <NuviHead
        activity={activity}
        line={line}
        sub={sub}
        working={!still && !done}
        done={done}
        pictureSize={variant === 'compact' ? 60 : 84}
      />
      {progress && <NuviProgress name={line} {...progress} />}
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  card: { padding: space.l, borderWidth: 1, borderRadius: radius.l },
  flat: { borderRadius: 0, borderStartWidth: 0, borderEndWidth: 0 },
  compact: {
    padding: space.m,
    borderRadius: radius.m,
    boxShadow: '0px 4px 16px rgba(0, 0, 0, 0.14)',
  },
});
