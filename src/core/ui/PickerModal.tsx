import { StyleSheet } from 'react-native';

import { BottomSheet } from './BottomSheet';
import { Row } from './Row';
import { RowGroup } from './RowGroup';
import { space } from './scale';
import { Text } from './Text';

export type PickerOption<V extends string> = { value: V; label: string };

type Props<V extends string> = {
  visible: boolean;
  title: string;
  /** What the choice is for. */
  text?: string;
  options: readonly PickerOption<V>[];
  selectedValue?: V | null;
  onSelect: (value: V) => void;
  onClose: () => void;
};

/** One choice among many. Choosing closes it. */
export function PickerModal<V extends string>({
  visible,
  title,
  text,
  options,
  selectedValue,
  onSelect,
  onClose,
}: Props<V>) {
  return (
    <BottomSheet visible={visible} title={title} onClose={onClose}>
      {!!text && (
        <Text color="textSecondary" style={styles.text}>
          {text}
        </Text>
      )}
      <RowGroup>
        {options.map(({ value, label }) => (
          <Row
            key={value}
            role="radio"
            title={label}
            checked={value === selectedValue}
            onPress={() => {
              onSelect(value);
              onClose();
            }}
          />
        ))}
      </RowGroup>
    </BottomSheet>
  );
}

const styles = StyleSheet.create({ text: { marginBottom: space.m } });
