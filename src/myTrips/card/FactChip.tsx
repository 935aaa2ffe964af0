import { Pressable, StyleSheet, View } from 'react-native';

import { Icon, type IconName } from '@/core/ui/Icon';
import { radius, space } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

type Props = {
  icon: IconName;
  text: string;
  /** With `onPress` the fact can be changed. */
  onPress?: () => void;
  label?: string;
  /** Nothing is there yet. */
  empty?: boolean;
};

export function FactChip({ icon, text, onPress, label, empty = false }: Props) {
  const { colors } = useColors();
  const content = (
    <>
      <Icon name={icon} size={16} color={onPress ? 'primary' : 'textSecondary'} />
      <Text
        tinted={!!onPress}
        size="small"
        weight="medium"
        color={onPress ? 'primary' : 'textSecondary'}
        style={styles.text}
      >
        {text}
      </Text>
    </>
  );
  if (!onPress) return <View style={styles.fact}>{content}</View>;
  return (
    <Pressable
      accessibilityRole="button"
      accessibilityLabel={label ?? text}
      hitSlop={6}
      onPress={onPress}
      style={[
        styles.fact,
        styles.chip,
        empty
          ? { borderStyle: 'dashed', borderColor: colors.primary }
          : { backgroundColor: colors.primaryLight, borderColor: colors.primaryLight },
      ]}
    >
      {content}
      {!empty && <Icon name="edit" size={12} color="primary" />}
    </Pressable>
  );
}

const styles = StyleSheet.create({
  fact: { flexDirection: 'row', alignItems: 'center', gap: 6, minHeight: 32, maxWidth: '100%' },
  text: { flexShrink: 1 },
  chip: { paddingHorizontal: space.m, borderRadius: radius.round, borderWidth: 1 },
});
