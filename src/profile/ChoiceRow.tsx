import { useState } from 'react';

import { type PickerOption, PickerModal } from '@/core/ui/PickerModal';
import { Row, type RowProps } from '@/core/ui/Row';

type Props<V extends string> = Pick<RowProps, 'icon' | 'title' | 'busy' | 'disabled' | 'testID'> & {
  /** Above the options. */
  question: string;
  options: readonly PickerOption<V>[];
  selected: V;
  /** Stands at the row's end. */
  value?: string;
  onSelect: (value: V) => void;
};

/** A setting with one value among many. */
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
        title={question}
        options={options}
        selectedValue={selected}
        onSelect={onSelect}
        onClose={() => setPicking(false)}
      />
    </>
  );
}
