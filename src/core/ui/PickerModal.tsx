import { Pressable, StyleSheet } from 'react-native';

import { BottomSheet } from './BottomSheet';
import { Icon } from './Icon';
import { radius, space } from './scale';
import { Text } from './Text';
import { useColors } from './useColors';

export type PickerOption<V extends string> = { value: V; label: string };

type Props<V extends string> = {
  visible: boolean;
  title: string;
  options: readonly PickerOption<V>[];
  selectedValue?: V | null;
  onSelect: (value: V) => void;
  onClose: () => void;
};

/** One choice among many. Choosing closes it. */
export function PickerModal<V extends string>({
  visible,
  title,
  options,
  selectedValue,
  onSelect,
  onClose,
}: Props<V>) {
  const { colors } = useColors();
  return (
    <BottomSheet visible={visible} title={title} onClose={onClose}>
      {options.map(({ value, label }) => {
        const selected = value === selectedValue;
        return (
          <Pressable
            key={value}
            accessibilityRole="radio"
            accessibilityLabel={label}
            aria-checked={selected}
            onPress={() => {
              onSelect(value);
              onClose();
            }}
            style={({ pressed }) => [
              styles.option,
              selected && { backgroundColor: colors.primaryLight },
              pressed && { backgroundColor: colors.backgroundTertiary },
            ]}
          >
            <Text
              weight={selected ? 'medium' : 'regular'}
              color={selected ? 'primary' : 'text'}
              style={styles.label}
            >
              {label}
            </Text>
            {selected && <Icon name="check" size={20} color="primary" />}
          </Pressable>
        );
      })}
    </BottomSheet>
  );
}

const styles = StyleSheet.create({
  option: {
    flexDirection: 'row',
    alignItems: 'center',
    minHeight: 52,
    paddingHorizontal: space.m,
    marginHorizontal: -space.m,
    borderRadius: radius.m,
  },
  label: { flex: 1 },
});
