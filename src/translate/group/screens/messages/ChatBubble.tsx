import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { radius, space } from '@/core/ui/scale';
import { useColors } from '@/core/ui/useColors';

type Props = {
  kind: 'own' | 'others' | 'passing';
  /** It isn't with the others yet. */
  faint?: boolean;
  children: ReactNode;
};

/** What this phone says stands at the end of a line, what the others say at its start. */
export function ChatBubble({ kind, faint, children }: Props) {
  const { colors } = useColors();
  const look = {
    own: { backgroundColor: colors.primary, borderColor: colors.primary },
    others: { backgroundColor: colors.cardBackground, borderColor: colors.border },
    passing: { borderColor: colors.primary },
  }[kind];
  return <View style={[styles.bubble, styles[kind], look, faint && styles.faint]}>{children}</View>;
}

const styles = StyleSheet.create({
  bubble: {
    gap: space.xs,
    paddingHorizontal: space.l,
    paddingVertical: space.m,
    borderWidth: 1,
    borderRadius: radius.l + 4,
  },
  own: { alignSelf: 'flex-end', maxWidth: '85%', borderEndEndRadius: radius.s / 2 },
  passing: { alignSelf: 'flex-end', maxWidth: '85%', borderStyle: 'dashed' },
  others: { alignSelf: 'flex-start', maxWidth: '100%', borderEndStartRadius: radius.s / 2 },
  faint: { opacity: 0.75 },
});
