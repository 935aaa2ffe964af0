import { useState } from 'react';

import { type PickerOption, PickerModal } from './PickerModal';
import { Row, type RowProps } from './Row';

type Props<V extends string> = Pick<RowProps, 'icon' | 'title' | 'busy' | 'disabled' | 'testID'> & {
  /** Above the options, when that isn't the title. */
  question?: string;
  options: readonly PickerOption<V>[];
  selected: V;
  /** Stands at the row's end. */
  value?: string;
  onSelect: (value: V) => void;
};

/** A line with one value among many. */
export function ChoiceRow<V extends string>({
  question,
  options,
  selected,
  onSelect,
  ...row
}: Props<V>) {
  const [picking, setPicking] = useState(false);
  return (
    <>
      <Row {...row} opens onPress={() => setPicking(true)} />
      <PickerModal
        visible={picking}
        title={question ?? row.title}
        options={options}
        selectedValue={selected}
        onSelect={onSelect}
        onClose={() => setPicking(false)}
      />
    </>
  );
}
