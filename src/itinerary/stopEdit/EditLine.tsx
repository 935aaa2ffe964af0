import { ActivityIndicator, StyleSheet, View } from 'react-native';

import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';
import { useReduceMotion } from '@/core/ui/useReduceMotion';

/** What the assistant does with a stop, or has done. */
export function EditLine({ text, isWorking }: { text: string; isWorking: boolean }) {
  const { colors } = useColors();
  const still = useReduceMotion();
  return (
    <View aria-live="polite" style={styles.line}>
      {isWorking && (
        <ActivityIndicator
          size="small"
          color={colors.primary}
          animating={!still}
          hidesWhenStopped={false}
        />
      )}
      <Text
        tinted={!isWorking}
        size="small"
        weight={isWorking ? 'medium' : 'bold'}
        color="primary"
        numberOfLines={1}
        style={styles.words}
      >
        {text}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  line: { flexDirection: 'row', alignItems: 'center', gap: space.s },
  words: { flexShrink: 1 },
});
