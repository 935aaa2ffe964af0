import { StyleSheet, View } from 'react-native';

import { space } from './scale';
import { useColors } from './useColors';

/** How a switch looks. The row around it is what gets pressed, and says so. */
export function Switch({ on }: { on: boolean }) {
  const { colors } = useColors();
  return (
    <View
      aria-hidden
      style={[
        styles.track,
        { backgroundColor: on ? colors.buttonPrimary : colors.textLight },
        on && styles.on,
      ]}
    >
      <View style={styles.knob} />
    </View>
  );
}

const styles = StyleSheet.create({
  track: { width: 46, padding: 3, borderRadius: space.l },
  on: { alignItems: 'flex-end' },
  knob: { width: 22, height: 22, borderRadius: 11, backgroundColor: '#ffffff' },
});
