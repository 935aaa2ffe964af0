/*
 * Draws a dashed box with a text, and a spinner above it while `busy`, in the room that a map
 * would take.
 */
import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

interface Props {
  /**
   * The map that follows should get the same height, as it does in GroupedMap, or the content
   * below jumps when it appears.
   */
  height: number;
  text: string;
  /**
   * Left out, it counts as false: the text stands alone, as for a route without data.
   */
  busy?: boolean;
  testID?: string;
}

/** Keeps the place of a map that has nothing to show yet. */
export function MapPlaceholder({ height, text, busy, testID }: Props) {
  const { colors } = useColors();
  return (
    <View
      testID={testID}
      style={[
        styles.box,
        { height, borderColor: colors.border, backgroundColor: colors.cardBackground },
      ]}
    >
      {busy && <ActivityIndicator color={colors.primary} />}
      <Text size="small" color="textSecondary" align="center">
        {text}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  box: {
    borderWidth: 1,
    borderStyle: 'dashed',
    borderRadius: radius.l,
    alignItems: 'center',
    justifyContent: 'center',
    gap: space.s,
    padding: space.l,
  },
});
