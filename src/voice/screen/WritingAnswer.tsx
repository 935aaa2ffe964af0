/*
 * Shows a request and, below it, as much of the answer as there is so far. The ellipsis marks the
 * answer as unfinished and stands alone while the text is still empty.
 */
import { StyleSheet, View } from 'react-native';

import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

type Props = { request: string; text: string };

/** A turn whose answer is still being written. */
export function WritingAnswer({ request, text }: Props) {
  const { colors } = useColors();
  return (
    <View style={styles.turn}>
      <View style={[styles.bubble, styles.own, { backgroundColor: colors.primary }]}>
        <Text color="buttonText">{request}</Text>
      </View>
      <View
        style={[styles.bubble, { backgroundColor: colors.backgroundTertiary }]}
        testID="writing-answer"
      >
        <Text tinted>{text ? `${text} …` : '…'}</Text>
      </View>
    </View>
  );
}

/**
 * Only the request is narrowed and moved to the end; the answer's bubble stretches across the
 * turn.
 */
const styles = StyleSheet.create({
  turn: { gap: space.s },
  bubble: { padding: space.m, borderRadius: radius.l },
  own: { maxWidth: '85%', alignSelf: 'flex-end' },
});
