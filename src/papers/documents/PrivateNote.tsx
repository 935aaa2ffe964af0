import { StyleSheet, View } from 'react-native';

import { Icon } from '@/core/ui/Icon';
import { space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';

/** Says at the top of a sheet that nobody else sees what it holds. */
export const PrivateNote = ({ text }: { text: string }) => (
  <View style={styles.note}>
    <Icon name="lock" size={14} color="textSecondary" />
    <Text size="small" color="textSecondary" style={styles.text}>
      {text}
    </Text>
  </View>
);

const styles = StyleSheet.create({
  note: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: space.xs,
    paddingHorizontal: space.xl,
    paddingBottom: space.s,
  },
  text: { flexShrink: 1 },
});
