import type { ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';

import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

import { LEAN } from './ReplyBubble';

type Props = {
  text: string;
  /** A short reply leans on it, and must not cover its words. */
  leanedOn?: boolean;
  children?: ReactNode;
  testID?: string;
};

/** What the traveller has said or written. */
export function RequestBubble({ text, leanedOn, children, testID }: Props) {
  const { colors } = useColors();
  return (
    <View
      style={[
        styles.bubble,
        { backgroundColor: colors.buttonPrimary },
        leanedOn && styles.leanedOn,
      ]}
      testID={testID}
    >
      <Text color="buttonText">{text}</Text>
      {children}
    </View>
  );
}

const styles = StyleSheet.create({
  bubble: {
    maxWidth: '85%',
    alignSelf: 'flex-end',
    paddingVertical: space.m,
    paddingHorizontal: space.l,
    borderRadius: radius.l,
    borderEndEndRadius: radius.s / 2,
  },
  leanedOn: { paddingBottom: space.m + LEAN, marginEnd: space.m },
});
