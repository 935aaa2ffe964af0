import { BottomSheet } from './BottomSheet';
import { Row } from './Row';
import { RowGroup } from './RowGroup';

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
  return (
    <BottomSheet visible={visible} title={title} onClose={onClose}>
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
