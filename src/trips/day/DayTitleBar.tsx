import { StyleSheet, View } from 'react-native';
import { useSafeAreaInsets } from 'react-native-safe-area-context';

import { BackButton } from '@/core/ui/Screen';
import { space, touch } from '@/core/ui/scale';
import { Text } from '@/core/ui/Text';
import { useColors } from '@/core/ui/useColors';

type Props = {
  title: string;
  /** Goes elsewhere than to the screen before. */
  onBack?: () => void;
  /** Stands in a column, below its own head. */
  embedded: boolean;
};

export function DayTitleBar({ title, onBack, embedded }: Props) {
  const { colors } = useColors();
  const insets = useSafeAreaInsets();
  return (
    <View
      style={[
        styles.bar,
        { paddingTop: embedded ? 0 : insets.top, borderBottomColor: colors.separator },
      ]}
    >
      <BackButton onPress={onBack ?? true} />
      <Text weight="bold" align="center" numberOfLines={1} style={styles.title}>
        {title}
      </Text>
      {/* As wide as the back button, so that the title stays in the middle. */}
      <View style={styles.end} />
    </View>
  );
}

const styles = StyleSheet.create({
  bar: {
    flexDirection: 'row',
    alignItems: 'center',
    paddingHorizontal: space.s,
    paddingBottom: space.xs,
    borderBottomWidth: StyleSheet.hairlineWidth,
  },
  title: { flex: 1 },
  end: { width: touch },
});
